#include "Game/Services/Interface/TopBar/HoodCounterView.h"

#include <algorithm>

namespace Game::Services::TopBar {

void HoodCounterView::Initialize() {
    ButtonPressed.Block();
    HideImmediate();
}

// Groups the digits by thousands: "12 450".
void HoodCounterView::SetValue(int32_t value) {
    std::string text = std::to_string(value);
    for (size_t left = text.size(); left > 3; left -= 3) text.insert(left - 3, " ");
    ShowText(text);
}

void HoodCounterView::ShowText(std::string text) {
    if (!m_value.Get()) return;
    m_value->SetText(std::move(text));
    FitText();
}

void HoodCounterView::SetValueObjectActive(bool isActive) {
    SetPartActive("Value", isActive);
    FitText();
}

// For a long number, the background grows to the right by up to `MostGrowth`. If that is not enough, the label shrinks
// the text.
void HoodCounterView::FitText() {
    constexpr float MostGrowth = 24;
    auto& pill = *m_button->Owner().Get<Engine::Area>();
    const float place = Owner().Get<Engine::Area>()->size.x;
    const float wanted = m_value.Get() && m_value->IsActive() ? m_value->ContentWidth() : 0;
    pill.size.x = std::clamp(wanted - place, 0.0f, MostGrowth);
    pill.offset.x = pill.size.x / 2;
}

void HoodCounterView::SetIconValue(int32_t value) {
    if (auto* part = Owner().Find("**/IconValue")) part->Get<Engine::Label>()->SetText(std::to_string(value));
}

void HoodCounterView::SetAddIconObjectActive(bool isActive) {
    SetPartActive("AddIcon", isActive);
    if (!m_value.Get()) return;
    m_value->padding.right = isActive ? 66 : 30;
    FitText();
}

void HoodCounterView::UpdateButtonState(bool isButtonActive) {
    m_button->SetInteractable(isButtonActive);
    SetAddIconObjectActive(isButtonActive);
}

void HoodCounterView::SetPartActive(std::string_view name, bool isActive) {
    if (auto* part = Owner().Find("**/" + std::string(name))) part->SetActive(isActive);
}

void HoodCounterView::Play(bool isShown, std::string_view clip) {
    m_isShown = isShown;
    m_animator->Play(clip);
    FitText();
}

Engine::Task<> HoodCounterView::HideAnimated() {
    if (!std::exchange(m_isShown, false)) co_return;
    co_await m_animator->PlayToEnd("hide");
}

}
