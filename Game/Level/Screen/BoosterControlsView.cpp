#include "Game/Level/Screen/BoosterControlsView.h"

#include <stdexcept>
#include <utility>

#include "Engine/Movement/Properties.h"

namespace Game::Level {

using Core::BoosterType;
using Engine::Vector3;

RECORD_MEMBERS(BoosterButtonView, "BoosterButtonView")
RECORD_MEMBERS(BoosterControlsView, "BoosterControlsView", bounceCurve, bounceDuration, undoShakeDuration)

// ---- One button

void BoosterButtonView::SetCount(int32_t count, BoosterState state) {
    m_amount = count;
    m_state = state;
    m_count->SetText(std::to_string(count));
    Show();
}

void BoosterButtonView::SetIconOnly(bool isIconOnly) {
    m_isIconOnly = isIconOnly;
    m_button->SetEnabled(!isIconOnly);
    Show();
}

void BoosterButtonView::Show() {
    const bool hasNone = !m_isIconOnly && m_amount <= 0;
    m_countBadge->SetActive(!m_isIconOnly && m_amount > 0);
    m_adsBadge->SetActive(hasNone && m_state == BoosterState::Rewarded);
    const bool hasPrice = hasNone && m_state == BoosterState::Coins;
    m_priceBadge->SetActive(hasPrice);
    m_button->ignoresStrayTaps = hasPrice;
}

void BoosterButtonView::SetLooksActive(bool isActive) {
    m_ground->SetSprite(isActive ? "button-booster" : "button-booster-grey");
    m_icon->color.a = isActive ? 1 : 0.5f;
    m_countGround->SetSprite(isActive ? "badge-green" : "badge-grey");
}

void BoosterButtonView::SetLifted(bool isLifted) {
    constexpr int32_t BelowWindows = 9, AbovePopups = 25;  // canvas orders; see Assets/Templates/Common/Layers.xml
    m_canvas->order = isLifted ? AbovePopups : BelowWindows;
}

void BoosterButtonView::SetLoading(bool isLoading) {
    m_rotator->SetActive(isLoading);
    m_adsIcon->SetActive(!isLoading);
}

// ---- All buttons

void BoosterControlsView::SetButtonsVisible(bool isVisible) {
    m_hint->SetVisible(isVisible);
    m_undo->SetVisible(isVisible);
}

void BoosterControlsView::SetUndoCount(int32_t count, bool isActive, BoosterState state) {
    m_undoButtonState = isActive;
    m_undo->SetLooksActive(isActive);
    m_undo->SetCount(count, state);
}

void BoosterControlsView::SetBoosterPrices(int32_t hint, int32_t undo, int32_t wildJoker) {
    m_hint->SetPrice(hint);
    m_undo->SetPrice(undo);
    m_wildJoker->SetPrice(wildJoker);
}

void BoosterControlsView::SetAdsLoadingState(BoosterType booster, bool isLoading) {
    BoosterButtonView* const buttons[] = {m_hint.Get(), m_undo.Get(), m_wildJoker.Get()};
    const auto index = static_cast<size_t>(booster);
    if (index >= std::size(buttons)) throw std::out_of_range("boosterType");
    buttons[index]->SetLoading(isLoading);
    buttons[index]->SetLocked(RotatorLock, isLoading);
}

void BoosterControlsView::SetGameplayAnimationsState(bool isPlaying) {
    for (auto* button : {m_hint.Get(), m_undo.Get(), m_wildJoker.Get()}) {
        button->SetLocked(GameplayAnimationsLock, isPlaying);
    }
}

void BoosterControlsView::BounceHint(bool isOn) {
    m_hintAnimation.Complete();
    m_hint->SetTrigger(isOn ? "shake" : "idle");
    if (isOn) m_hintAnimation = Bounce(m_hint->Owner());
}

Engine::Sequence BoosterControlsView::BuildUndoBounceSequence() { return Bounce(m_undo->Owner()); }

Engine::Sequence BoosterControlsView::Bounce(Engine::Object& button) {
    button.SetScale(1);
    const auto to = [&](float x, float y) {
        const auto step = m_tweens.To(ScaleOf(button), Vector3(x, y, 1), bounceDuration);
        return bounceCurve.IsEmpty() ? Engine::Tween(step).Eased(Engine::Ease::InOutSine)
                                     : Engine::Tween(step).Eased(bounceCurve);
    };
    return m_tweens.NewSequence(button).Append(to(1.15f, 0.85f)).Append(to(0.8f, 1.1f)).Append(to(1, 1));
}

void BoosterControlsView::SetMovedAway(bool isMovedAway) {
    constexpr float Height = 400, Duration = 0.2f;
    if (std::exchange(m_isMovedAway, isMovedAway) == isMovedAway) return;
    m_tweens.To(MemberOf(*m_buttons, &Engine::Area::offset), Engine::Vector2{0, isMovedAway ? -Height : 0}, Duration);
}

void BoosterControlsView::WildJokerTutorial(bool isActive) {
    m_tutorial->Owner().SetActive(isActive);
    m_hand->SetActive(isActive);
    m_wildJoker->SetLifted(isActive);
    if (!isActive) return;
    // The tutorial fades in while the dark background of the previous popup fades out, so that the screen stays equally
    // dark. See DarkGround::Remove.
    constexpr float Delay = 0.1f, FadeDuration = 0.15f;
    m_tutorial->alpha = 0;
    m_tweens.To(MemberOf(*m_tutorial, &Engine::CanvasGroup::alpha), 1.0f, FadeDuration)
        .Eased(Engine::Ease::Linear)
        .Delayed(Delay);
}

void BoosterControlsView::SetWildJokerSelectionButtonState(bool isPopupActive) {
    m_wildJoker->SetLifted(isPopupActive);
    m_wildJoker->SetIconOnly(isPopupActive);
    for (auto* other : {m_hint.Get(), m_undo.Get()}) other->SetInBackground(isPopupActive);
}

}
