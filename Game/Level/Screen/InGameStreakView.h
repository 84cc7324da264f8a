#pragma once

#include <vector>

#include "Engine/Interface/Layout.h"
#include "Engine/Movement/Tweens.h"
#include "Game/Level/Screen/SafeAnimation.h"
#include "Modules/Windows/Control.h"

namespace Game::Level {

using Velmora::Windows::Control;

// One step of the streak. The player completes it with a good move, such as placing a card in a home slot.
class InGameStreakStepView : public Velmora::Windows::BaseView {
public:
    explicit InGameStreakStepView(Engine::Tweens& tweens) : m_tweens(tweens) {}
    RECORD(InGameStreakStepView);

    // `isSlotActive`: the stage has this step. `isStepActive`: the step is completed. `isStepPenultimate`: the step is
    // completed, and only the last step of the stage is missing.
    void SetSlotState(bool isSlotActive, bool isStepActive, bool withAnimation, bool isStepPenultimate);
    void HideSlot();
    void SetCollectFx(bool isVisible) { m_collectFx->SetActive(isVisible); }
    void SetNext(bool isNext) { m_next->SetActive(isNext); }
    void StopAnimation() { m_animator->Stop(); }

private:
    static constexpr float ScaleDuration = 0.15f;

    void ApplyCompletedState(bool withAnimation);
    void ApplyIncompleteState(bool withAnimation);
    void KillAllAnimations();
    void ScaleMarks(float scale, bool withAnimation);
    void Scale(Engine::Object& object, float scale, bool withAnimation);

    Engine::Tweens& m_tweens;
    bool m_isStepCompleted = false;
    Control<Engine::Animator> m_animator{this, "Active"};
    Control<Engine::Object> m_activeStep{this, "Active"};
    Control<Engine::Object> m_activeStepCheck{this, "Check"};
    Control<Engine::Object> m_emptySlot{this, "Empty"};
    Control<Engine::Object> m_next{this, "Upcoming"};
    Control<Engine::Object> m_penultimateFx{this, "PenultimateFx"};
    Control<Engine::Object> m_collectFx{this, "CollectFx"};
};

// Shows the current stage of the streak: one step for each good move that the stage requires, and the reward for
// completing the stage.
class InGameStreakView : public Velmora::Windows::BaseView {
public:
    explicit InGameStreakView(Engine::Tweens& tweens) : m_tweens(tweens) {}
    RECORD(InGameStreakView);

    void InitState(int32_t slots, int32_t streakAmount);
    void UpdateState(int32_t slots, int32_t streakAmount, bool gameIsWon, std::function<void()> vibration,
                     std::function<void()> onComplete);
    void ResetState();
    void SetRewardText(int32_t reward) { m_counter->SetText("+" + std::to_string(reward)); }

    void StopStageCompleteAnimation();
    void CompleteStageAnimation() { m_safeAnimation->CompleteSafeAnimation(); }

    void ShowInfoBubble();
    void HideInfoBubble();

protected:
    void OnAwake() override;
    void OnDisable() override;

private:
    static constexpr float PopupDuration = 0.3f;  // seconds
    static constexpr float AutoHideDelay = 4;

    void ArrangeSteps(int32_t slots);
    void ShowSteps(int32_t slots, int32_t streakAmount, const std::function<bool(int32_t)>& isAnimated);
    void HideSteps(int32_t slots, std::function<void()> then);

    Engine::Tweens& m_tweens;
    std::vector<InGameStreakStepView*> m_stepViews;
    int32_t m_previousGameStreakCount = 0;
    Engine::Sequence m_hidingSteps;
    Engine::Sequence m_showBubble;
    Engine::Sequence m_hideBubble;
    Engine::Tween m_autoHide;
    Engine::Subscription m_infoPressed;

    Control<Engine::Button> m_infoButton{this, "Info"};
    Control<Engine::Label> m_counter{this, "Reward"};
    Control<Engine::GridLayout> m_steps{this, "Steps"};
    Control<Engine::Object> m_infoBubble{this, "Bubble"};
    Control<Engine::Object> m_coinsFx{this, "CoinsFx"};
    Control<SafeAnimation> m_safeAnimation{this, "Coins"};
};

}
