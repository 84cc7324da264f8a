#include "Engine/Interface/Button.h"

#include <algorithm>

#include "Engine/Interface/Arrival.h"
#include "Engine/Interface/Image.h"
#include "Engine/Interface/Interface.h"

namespace Engine {

RECORD_MEMBERS(Button, "Button", interactable, unavailable, pressedScale, ignoresStrayTaps)
RECORD_MEMBERS(Toggle, "Toggle", isOn, interactable, on, off, knob)
RECORD_MEMBERS(Slider, "Slider", value, handle, fill)

void Button::OnAwake() { SetInteractable(interactable); }

void Button::SetInteractable(bool isInteractable) {
    interactable = isInteractable;
    auto* picture = Owner().Get<Image>();
    if (!picture || unavailable.empty()) return;
    // If SetInteractable was called before, the picture may already show the `unavailable` sprite.
    if (picture->sprite != unavailable) m_available = picture->sprite;
    picture->SetSprite(isInteractable ? m_available : unavailable);
}

bool Button::CanBePressed() const { return interactable && Interface::IsInteractable(Owner()); }

void Button::ScaleTo(float factor, float seconds, Movement::Easing easing) {
    if (m_ownScale == 0) m_ownScale = Owner().Scale().x;
    m_press.Kill();
    m_press =
        m_tweens
            .Run(*this, Owner().Scale().x, m_ownScale * factor, seconds, [this](float scale) { Owner().SetScale(scale); })
            .Eased(std::move(easing))
            .Unscaled();
}

void Button::OnPointerDown(const Pointer&) {
    if (!CanBePressed()) return;
    ResetScale();
    if (auto* arrival = Owner().Get<Arrival>()) arrival->End();
    // The button gets smaller under the finger. With a larger touch margin, a finger at the button's old edge still
    // hits it.
    if (auto* area = Owner().Get<Area>()) {
        m_ownMargin = area->touchMargin;
        area->touchMargin += (1 - pressedScale) * std::max(area->LocalRect().width, area->LocalRect().height);
    }
    ScaleTo(pressedScale, 0.06f, Movement::Ease::OutQuad);
}

void Button::OnPointerUp(const Pointer&) {
    if (m_ownScale == 0) return;
    ScaleTo(1, 0.22f, Movement::Ease::OutBack);
    m_press.OnComplete([this] { ResetScale(); });
}

void Button::ResetScale() {
    m_press.Kill();
    if (m_ownScale == 0) return;
    Owner().SetScale(m_ownScale);
    if (auto* area = Owner().Get<Area>()) area->touchMargin = m_ownMargin;
    m_ownScale = 0;
}

void Button::OnPointerClick(const Pointer&) {
    if (CanBePressed()) clicked.Fire();
}

void Toggle::Set(bool newValue) {
    if (isOn == newValue) return;
    isOn = newValue;
    m_slide.Kill();
    const float from = knob ? knob->anchor.min.x : 0;
    Show(from);
    if (knob) m_slide = m_tweens.Run(*this, from, newValue ? 1 : 0, 0.18f, [this](float place) { Show(place); }).Unscaled();
    changed.Fire(newValue);
}

void Toggle::SetSilently(bool newValue) {
    m_slide.Kill();
    isOn = newValue;
    Show(newValue ? 1 : 0);
}

void Toggle::Show(float place) {
    if (on) on->SetActive(isOn);
    if (off) off->SetActive(!isOn);
    if (!knob) return;
    knob->anchor = {{place, 0.5f}, {place, 0.5f}};
    knob->pivot.x = place;
}

void Toggle::OnPointerClick(const Pointer&) {
    if (interactable && Interface::IsInteractable(Owner())) Set(!isOn);
}

void Slider::Set(float newValue) {
    const float before = value;
    SetSilently(newValue);
    if (value != before) changed.Fire(value);
}

void Slider::SetSilently(float newValue) {
    value = std::clamp(newValue, 0.0f, 1.0f);
    Show();
}

void Slider::Show() {
    if (handle) handle->anchor = {{value, 0.5f}, {value, 0.5f}};
    if (fill) fill->anchor = {{0, 0}, {value, 1}};
}

void Slider::Follow(const Pointer& pointer) {
    if (!Interface::IsInteractable(Owner())) return;
    const Rect& bar = Owner().Get<Area>()->LocalRect();
    if (bar.width <= 0) return;
    Set(((Owner().WorldMatrix().Inverse() * pointer.position).x - bar.x) / bar.width);
}

}
