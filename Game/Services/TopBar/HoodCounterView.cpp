#include "Game/Services/TopBar/HoodCounterView.h"

namespace Game::Services::TopBar {

void HoodCounterView::Initialize() {
    ButtonPressed.Block();
    HideImmediate();
}

void HoodCounterView::SetValue(int32_t value) { m_value->SetText(std::to_string(value)); }

void HoodCounterView::SetIconValue(int32_t value) {
    if (auto* part = Owner().Find("**/IconValue")) part->Get<Engine::Label>()->SetText(std::to_string(value));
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
