#include "Game/Services/TopBar/HoodCounterView.h"

namespace Game::Services::TopBar {

void HoodCounterView::Initialize() {
    ButtonPressed.Block();
    HideImmediate();
}

// "12 450": large numbers are read by their thousands.
void HoodCounterView::SetValue(int32_t value) {
    std::string text = std::to_string(value);
    for (size_t left = text.size(); left > 3; left -= 3) text.insert(left - 3, " ");
    if (m_value.Get()) m_value->SetText(text);
}

void HoodCounterView::SetIconValue(int32_t value) {
    if (auto* part = Owner().Find("**/IconValue")) part->Get<Engine::Label>()->SetText(std::to_string(value));
}

void HoodCounterView::SetAddIconObjectActive(bool isActive) {
    SetPartActive("AddIcon", isActive);
    if (m_value.Get()) m_value->padding.right = isActive ? 60 : 30;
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
}

Engine::Task<> HoodCounterView::HideAnimated() {
    if (!std::exchange(m_isShown, false)) co_return;
    co_await m_animator->PlayToEnd("hide");
}

}
