#pragma once

#include "Engine/Movement/Tweens.h"
#include "Game/Level/Screen/TextColorAnimator.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

class GameplayHeaderView : public Velmora::Windows::BaseView {
public:
    explicit GameplayHeaderView(Engine::Tweens& tweens) : m_tweens(tweens) {}
    RECORD(GameplayHeaderView);

    void SetLevelNumberState(bool isVisible) { m_levelNumber->Owner().SetActive(isVisible); }
    void SetLevelNumber(int32_t levelNumber);

    // A negative number means unlimited moves.
    void SetSteps(int32_t steps);
    // Call this when the player has got additional moves. After a short delay, the animation counts from 0 to `steps`.
    void RestoreStepsCount(int32_t steps, bool withAnimation);

    void SetMovedAway(bool isMovedAway);

private:
    static constexpr int32_t LastMoves = 5;
    static constexpr float PreStepsRestoreAnimationDelay = 0.7f;

    void PlayTextSwitch(int32_t steps);

    Engine::Tweens& m_tweens;
    Engine::Sequence m_restoring;
    Engine::Tween m_counting;
    bool m_isMovedAway = false;
    Velmora::Windows::Control<Engine::Label> m_levelNumber{this, "LevelNumber"};
    Velmora::Windows::Control<Engine::Label> m_stepsCounter{this, "Steps"};
    Velmora::Windows::Control<TextColorAnimator> m_colors{this, "Steps"};
    Velmora::Windows::Control<Engine::Object> m_unlimited{this, "Unlimited"};
};

}
