#include "Game/Level/Screen/InGameStreakView.h"

#include <algorithm>

#include "Engine/Movement/Properties.h"

namespace Game::Level {

using Engine::Ease;
using Engine::Vector3;

RECORD_MEMBERS(InGameStreakStepView, "InGameStreakStepView")
RECORD_MEMBERS(InGameStreakView, "InGameStreakView")

// ---- One step

void InGameStreakStepView::SetSlotState(bool isSlotActive, bool isStepActive, bool withAnimation, bool isStepPenultimate) {
    KillAllAnimations();
    m_emptySlot->SetActive(isSlotActive);
    m_penultimateFx->SetActive(isStepPenultimate);
    SetCollectFx(false);
    if (!isSlotActive) {
        m_isStepCompleted = false;
        Scale(Owner(), 0, false);
        return ScaleMarks(0, false);
    }
    Scale(Owner(), 1, withAnimation);
    isStepActive ? ApplyCompletedState(withAnimation) : ApplyIncompleteState(withAnimation);
}

void InGameStreakStepView::ApplyCompletedState(bool withAnimation) {
    const bool isNew = !std::exchange(m_isStepCompleted, true);
    if (withAnimation && isNew) return m_animator->Play("complete");
    ScaleMarks(1, false);
}

void InGameStreakStepView::ApplyIncompleteState(bool withAnimation) {
    const bool wasCompleted = std::exchange(m_isStepCompleted, false);
    ScaleMarks(0, withAnimation && wasCompleted);
}

void InGameStreakStepView::HideSlot() {
    m_isStepCompleted = false;
    KillAllAnimations();
    Scale(Owner(), 0, true);
    ScaleMarks(0, true);
}

void InGameStreakStepView::KillAllAnimations() {
    for (Engine::Object* object : {&Owner(), m_activeStep.Get(), m_activeStepCheck.Get()}) m_tweens.Kill(*object);
    StopAnimation();
}

void InGameStreakStepView::ScaleMarks(float scale, bool withAnimation) {
    Scale(*m_activeStep, scale, withAnimation);
    Scale(*m_activeStepCheck, scale, withAnimation);
}

void InGameStreakStepView::Scale(Engine::Object& object, float scale, bool withAnimation) {
    if (!withAnimation) return object.SetScale(scale);
    m_tweens.To(ScaleOf(object), Vector3(scale, scale, scale), ScaleDuration);
}

// ---- The row

void InGameStreakView::OnAwake() {
    if (!m_infoBubble.Get()) return;  // outside a window, all controls are null
    m_infoBubble->SetActive(false);
    m_infoPressed = m_infoButton->clicked.Subscribe([this] { ShowInfoBubble(); });
}

void InGameStreakView::OnDisable() {
    if (!m_infoBubble.Get() || !m_safeAnimation.Get()) return;  // the whole window is being destroyed
    m_infoBubble->SetActive(false);
    CompleteStageAnimation();
}

void InGameStreakView::ArrangeSteps(int32_t slots) {
    constexpr int32_t MostInOneRow = 6;
    constexpr float LargestStep = 62;
    const auto& area = *m_steps->Owner().Get<Engine::Area>();
    const int32_t rows = slots > MostInOneRow ? 2 : 1;
    m_steps->columns = std::max(1, (slots + rows - 1) / rows);
    const float step = std::min({LargestStep, area.size.x / static_cast<float>(m_steps->columns) - m_steps->spacing.x,
                                 area.size.y / static_cast<float>(rows) - m_steps->spacing.y});
    m_steps->cell = {step, step};
    while (std::ssize(m_stepViews) < slots) {
        m_stepViews.push_back(&Add<InGameStreakStepView>(m_steps->Owner(), "Level/StreakStep"));
    }
    for (size_t i = 0; i < m_stepViews.size(); ++i) {
        m_stepViews[i]->Owner().SetActive(static_cast<int32_t>(i) < slots);
    }
}

void InGameStreakView::ShowSteps(int32_t slots, int32_t streakAmount, const std::function<bool(int32_t)>& isAnimated) {
    ArrangeSteps(slots);
    const bool isOneMissing = streakAmount == slots - 1;
    for (auto i = static_cast<int32_t>(m_stepViews.size()); i-- > 0;) {
        auto& step = *m_stepViews[static_cast<size_t>(i)];
        step.SetSlotState(i < slots, i < streakAmount, isAnimated(i), isOneMissing && i < slots - 1);
        step.SetNext(i == streakAmount);
    }
    m_coinsFx->SetActive(isOneMissing);
}

void InGameStreakView::InitState(int32_t slots, int32_t streakAmount) {
    m_hidingSteps.Kill();
    ShowSteps(slots, streakAmount, [](int32_t) { return false; });
    m_previousGameStreakCount = streakAmount;
}

void InGameStreakView::ResetState() {
    StopStageCompleteAnimation();
    InitState(0, 0);
}

void InGameStreakView::UpdateState(int32_t slots, int32_t streakAmount, bool gameIsWon, std::function<void()> vibration,
                                   std::function<void()> onComplete) {
    const int32_t previous = m_previousGameStreakCount;
    if (streakAmount < slots && previous == slots) return InitState(slots, streakAmount);
    m_hidingSteps.Kill();
    ShowSteps(slots, streakAmount, [&](int32_t i) {
        const bool isNew = streakAmount - previous < 2 && i == streakAmount - 1;
        return isNew || streakAmount < previous;
    });
    m_previousGameStreakCount = streakAmount;
    if (streakAmount == 0 || streakAmount != slots) return;

    for (auto* step : m_stepViews) step->SetCollectFx(true);
    m_safeAnimation->PlayInGameSafeAnimation(std::move(vibration),
                                             [this, slots, gameIsWon, onComplete = std::move(onComplete)] {
                                                 HideSteps(slots, [this, gameIsWon, onComplete] {
                                                     if (gameIsWon) {
                                                         m_previousGameStreakCount = 0;
                                                         Owner().SetActive(false);
                                                     }
                                                     if (onComplete) onComplete();
                                                 });
                                             });
}

void InGameStreakView::HideSteps(int32_t slots, std::function<void()> then) {
    for (int32_t i = slots; i-- > 0;) m_stepViews[static_cast<size_t>(i)]->HideSlot();
    constexpr float HideDuration = 0.15f;
    m_hidingSteps = m_tweens.NewSequence(Owner()).Wait(HideDuration).Call(std::move(then));
}

void InGameStreakView::StopStageCompleteAnimation() {
    m_hidingSteps.Kill();
    for (auto* step : m_stepViews) step->StopAnimation();
    m_safeAnimation->StopSafeAnimation();
}

void InGameStreakView::ShowInfoBubble() {
    if (m_infoBubble->IsActiveSelf()) return;
    m_infoBubble->SetActive(true);
    m_hideBubble.Kill();
    m_infoBubble->SetScale(0);
    m_showBubble = m_tweens.NewSequence(*m_infoBubble)
                       .Append(m_tweens.To(ScaleOf(*m_infoBubble), Vector3(1.1f, 1.1f, 1.1f), 0.18f).Eased(Ease::OutBack))
                       .Append(m_tweens.To(ScaleOf(*m_infoBubble), Vector3(1, 1, 1), 0.12f).Eased(Ease::InOutSine));
    m_autoHide = m_tweens.Call(Owner(), AutoHideDelay, [this] { HideInfoBubble(); });
}

void InGameStreakView::HideInfoBubble() {
    if (!m_infoBubble->IsActiveSelf() || m_hideBubble.IsPlaying()) return;
    m_autoHide.Kill();
    m_showBubble.Kill();
    m_hideBubble = m_tweens.NewSequence(*m_infoBubble)
                       .Append(m_tweens.To(ScaleOf(*m_infoBubble), Vector3(), PopupDuration).Eased(Ease::InBack))
                       .Call([this] { m_infoBubble->SetActive(false); });
}

}
