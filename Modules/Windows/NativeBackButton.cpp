#include "Modules/Windows/NativeBackButton.h"

namespace Velmora::Windows {

void NativeBackButtonProvider::InsertUpdateLoop(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent) {
    m_events = windowEvent.Subscribe([this](const auto& event) { CheckBackButton(event); });
}

void NativeBackButtonProvider::CheckBackButton(const Engine::Drawing::WindowEvent& event) {
    if (!std::holds_alternative<Engine::Drawing::BackEvent>(event)) return;
    NativeBackButtonPressed.Fire();
    m_logger.Debug("{0} Back button pressed", "[NativeBackButton]");
}

}
