#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "Engine/Math/Vector2.h"
#include "Engine/Movement/Tween.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/Task.h"
#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Services/Interface/Windows/Contracts/CoreWindows.h"

namespace Game::Services::Boosters {
enum class BoosterState : int32_t;
}

namespace Game::Services::TopBar {
class HoodCounterView;
}

namespace Game::Services::Windows {

// The part of the screen that is left to the board: so far it stays away from the lower and upper edges, in units of a canvas
// of this height. Above the lower edge is positive, below the upper one negative.
struct GameplayWindowParameters {
    float canvasHeight = 1920;
    float gameAreaLowerBorderOffsetY = 0;
    float gameAreaUpperBorderOffsetY = 0;

    bool operator==(const GameplayWindowParameters&) const = default;
};

// What the board says to the player: a hint goes after a moment, a tutorial stays until it says something else.
enum class Description : uint8_t { Hint, Tutorial };

// A stage of the streak: so many good moves in a row pay some coins.
struct InGameStreakBar {
    int coins = 0;
    int slots = 0;
    int filled = 0;
};

// The bar on the screen of a level that shows the player's streak.
struct IInGameStreakView {
    virtual ~IInGameStreakView() = default;

    virtual void InitInGameStreakView(const InGameStreakBar& bar) = 0;
    // A full bar is celebrated, and `onComplete` is called then. `isGameWon`: there is no next one.
    virtual void UpdateInGameStreakView(const InGameStreakBar& bar, bool isGameWon, std::function<void()> onComplete) = 0;
    virtual void StopStageCompleteAnimation() = 0;
    virtual void HideInGameStreakInfo() = 0;
    // The level is over, and so is whatever was to be called back.
    virtual void ResetInGameStreakView() = 0;
};

// Moves that are left after a win become coins, which fly from the counter of the moves to that of the coins.
struct CoinsForMoves {
    TopBar::HoodCounterView* coinsCounter = nullptr;
    int32_t startCoins = 0;
    int32_t moves = 0;
    int32_t coinsPerMove = 0;
    std::function<void()> vibrate;
    std::function<void()> onCoinLanded;
};

// The part of the screen that shows it.
struct IMovesToCoinsAnimationView {
    virtual ~IMovesToCoinsAnimationView() = default;

    Signal<> SkipPressed;
    // Ends when the last coin has landed, or as cancelled.
    virtual Engine::Task<> StartCoinsForMovesAnimation(CoinsForMoves coins, Engine::CancellationToken token) = 0;
    virtual void StopAnimation() = 0;
};

// The screen around the board of a level. Its presenter answers the buttons; the board shows on it how the level stands.
struct IGameWindowView : IGameplayWindowView, IInGameStreakView {
    // ---- From the player
    Signal<> HintButtonPressed, UndoButtonPressed, WildJokerButtonPressed;
    Signal<> AnimationSkipPressed;  // of the coins that fly
    Signal<> RewardedSkipPressed;
    Signal<> StarterBoosterAnimationSkipPressed;

    // ---- From the board
    // Something in this level has not been explained yet.
    Signal<> OnWildJokerTutorialShow, OnLockersTutorialShow, OnPuzzleCardTutorialShow, OnOrderedCategoryTutorialShow,
        OnGoldenCardTutorialShow, OnInGameStreakTutorialShow, OnMagnetCardTutorialShow, OnHammerCardTutorialShow,
        OnMagnetCardPuzzleTutorialShow, OnHammerCardLockerTutorialShow;
    // The boosters may have changed. With whether there is a move to be taken back.
    Signal<bool> OnBoosterStatesUpdate;

    // ---- To the board: a booster was paid for
    Signal<> OnHintUsed, OnUndoUsed;
    Signal<uint16_t> OnWildJokerUsed;  // onto the play stack of this number

    // ---- From the view itself
    Signal<> Vibrated;  // the hand shall feel something
    Signal<> Activated;
    Signal<int32_t> StepsUpdated;  // moves left

    // What the board is doing. While cards fly, boosters have to wait.
    virtual void SetPlayingGameplayAnimations(bool isPlaying) = 0;
    virtual bool IsPlayingGameplayAnimations() const = 0;
    virtual void SetPlayingFeedback(bool isPlaying) = 0;
    virtual bool IsPlayingFeedback() const = 0;

    virtual Engine::Object& WildJokerButtonTransform() = 0;  // jokers come flying from there
    virtual Engine::Object& GameWindowTransform() = 0;
    virtual GameplayWindowParameters RequestGameplayWindowParameters() const = 0;
    // On the new board the moves may stand over its first column: a place of the world, of which so much is seen.
    virtual void UpdateMovesPanelLayout(Engine::Vector2 anchor, Engine::Vector2 worldSize) = 0;

    virtual void SetLevelNumber(int32_t levelNumber) = 0;
    // Moves left; fewer than 0 are as many as one likes.
    virtual void SetSteps(int32_t steps) = 0;
    // The same after the player has got more of them.
    virtual void RestoreSteps(int32_t steps, bool withAnimation) = 0;
    // The key of a text. Without one, what was said last is shown again.
    virtual void SetDescriptionText(std::string_view descriptionKey, Description kind = Description::Hint) = 0;
    // Whether good moves in a row are counted, which begins with a certain level.
    virtual void SetInGameStreakView(bool isEnabled, bool isNewUI, int32_t minLevel) = 0;

    virtual void SetHintCount(int32_t count, Boosters::BoosterState state) = 0;
    virtual void SetUndoCount(int32_t count, bool isActive, Boosters::BoosterState state) = 0;
    virtual void SetWildJokerCount(int32_t count, Boosters::BoosterState state) = 0;
    virtual void SetBoosterPrices(int32_t hint, int32_t undo, int32_t wildJoker) = 0;
    // An advertisement is on its way: the button turns a wheel and rests.
    virtual void SetAdsLoadingState(Core::BoosterType booster, bool isLoading) = 0;
    virtual void SetWildJokerButtonState(bool isVisible) = 0;
    // The player chooses a stack for the joker.
    virtual void SetWildJokerSelectionButtonState(bool isPopupActive) = 0;
    // The counters stand where the header is.
    virtual void MakeRoomForCounters(bool areShown) = 0;
    // A hand shows the joker's button.
    virtual void WildJokerTutorial(bool isActive) = 0;

    // "Perhaps you would like a hint?"
    virtual void BounceHint(bool isOn) = 0;
    // The last move is worth taking back. The first is the classic look's, and still has to be played.
    virtual Engine::Sequence BuildUndoBounceSequence() = 0;
    virtual void BounceUndoNewUI() = 0;
    virtual void StopBounceUndoNewUI() = 0;
    // Seconds that one bounce of the undo button takes.
    virtual float UndoShakeDurationNewUI() const = 0;
    // Whether there is a move to be taken back.
    virtual bool UndoButtonState() const = 0;

    virtual Engine::Task<> StartCoinsForMovesAnimation(CoinsForMoves coins, Engine::CancellationToken token) = 0;
    virtual void StopAnimation() = 0;

    // Nothing on the screen can be touched meanwhile. What the player holds stays in the hand.
    virtual void LockUI(bool isLocked) = 0;
    virtual void ShowStarterBoosterSkipButton(bool isVisible) = 0;
    // The header comes when the level has, and goes before whatever follows it.
    virtual Engine::Task<> ShowUIAsync(Engine::CancellationToken token) = 0;
    virtual void HideUI() = 0;
};

}
