#pragma once

#include "Engine/Movement/Tweens.h"
#include "Game/Level/Screen/TextColorAnimator.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

// The level's number and the moves that are left. The last five are red.
class GameplayHeaderView : public Velmora::Windows::BaseView {
public:
    explicit GameplayHeaderView(Engine::Tweens& tweens) : m_tweens(tweens) {}
    RECORD(GameplayHeaderView);

    void SetLevelNumberState(bool isVisible) { m_levelNumber->Owner().SetActive(isVisible); }
    void SetLevelNumber(int32_t levelNumber);

    // Fewer than 0 are as many as one likes.
    void SetSteps(int32_t steps);
    // The player has got more of them. With animation they are counted up, a little later.
    void RestoreStepsCount(int32_t steps, bool withAnimation);

    // Leaves upwards, and comes back.
    void MakeRoom(bool isNeeded);

private:
    static constexpr int32_t LastMoves = 5;
    static constexpr float PreStepsRestoreAnimationDelay = 0.7f;

    void PlayTextSwitch(int32_t steps);

    Engine::Tweens& m_tweens;
    Engine::Sequence m_restoring;
    bool m_isAway = false;
    Velmora::Windows::Control<Engine::Label> m_levelNumber{this, "LevelNumber"};
    Velmora::Windows::Control<Engine::Label> m_stepsCounter{this, "Steps"};
    Velmora::Windows::Control<TextColorAnimator> m_colors{this, "Steps"};
    Velmora::Windows::Control<Engine::Object> m_unlimited{this, "Unlimited"};
};

}
