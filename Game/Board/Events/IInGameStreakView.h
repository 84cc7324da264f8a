#pragma once

#include <functional>

namespace Game::Board {

// A stage of the streak: so many good moves in a row pay some coins.
struct InGameStreakBar {
    int coins = 0;
    int slots = 0;
    int filled = 0;
};

// The bar on the screen of a level that shows the player's streak.
class IInGameStreakView {
public:
    virtual ~IInGameStreakView() = default;

    virtual void InitInGameStreakView(const InGameStreakBar& bar) = 0;
    // A full bar is celebrated, and `onComplete` is called then. `isGameWon`: there is no time left for that.
    virtual void UpdateInGameStreakView(const InGameStreakBar& bar, bool isGameWon, std::function<void()> onComplete) = 0;
    virtual void StopStageCompleteAnimation() = 0;
    virtual void HideInGameStreakInfo() = 0;
    // The level is over, and so is whatever was to be called back.
    virtual void ResetInGameStreakView() = 0;
};

}
