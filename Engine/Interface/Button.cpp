#include "Engine/Interface/Button.h"

#include <algorithm>

#include "Engine/Interface/Interface.h"

namespace Engine {

RECORD_MEMBERS(Button, "Button", interactable, pressedScale)
RECORD_MEMBERS(Toggle, "Toggle", isOn, interactable, on, off)
RECORD_MEMBERS(Slider, "Slider", value, handle, fill)

bool Button::Answers() const { return interactable && Interface::IsInteractable(Owner()); }

void Button::ScaleTo(float factor, float seconds, Movement::Easing easing) {
    if (m_ownScale == 0) m_ownScale = Owner().Scale().x;
    m_press.Kill();
    m_press = m_tweens.Run(*this, Owner().Scale().x, m_ownScale * factor, seconds, [this](float scale) { Owner().SetScale(scale); })
                  .Eased(std::move(easing))
                  .Unscaled();
}

void Button::OnPointerDown(const Pointer&) {
    if (Answers()) ScaleTo(pressedScale, 0.06f, Movement::Ease::OutQuad);
}

void Button::OnPointerUp(const Pointer&) {
    if (m_ownScale == 0) return;
    ScaleTo(1, 0.22f, Movement::Ease::OutBack);
    m_press.OnComplete([this] { m_ownScale = 0; });
}

void Button::OnDisable() {
    m_press.Kill();
    if (m_ownScale != 0) Owner().SetScale(m_ownScale);
    m_ownScale = 0;
}

void Button::OnPointerClick(const Pointer&) {
    if (Answers()) clicked.Fire();
}

void Toggle::Set(bool newValue) {
    if (isOn == newValue) return;
    isOn = newValue;
    Show();
    changed.Fire(newValue);
}

void Toggle::Show() {
    if (on) on->SetActive(isOn);
    if (off) off->SetActive(!isOn);
}

void Toggle::OnPointerClick(const Pointer&) {
    if (interactable && Interface::IsInteractable(Owner())) Set(!isOn);
}

void Slider::Set(float newValue) {
    newValue = std::clamp(newValue, 0.0f, 1.0f);
    if (value == newValue) return;
    value = newValue;
    Show();
    changed.Fire(newValue);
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
