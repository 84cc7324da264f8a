#pragma once

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Windows {

// The game does not call InsertUpdateLoop, so the back key closes no window.
class NativeBackButtonProvider {
public:
    explicit NativeBackButtonProvider(Logging::ILogger& logger) : m_logger(logger) {}

    Engine::Signal<> NativeBackButtonPressed;

    void Initialize() {}
    void InsertUpdateLoop(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent);

private:
    void CheckBackButton(const Engine::Drawing::WindowEvent& event);

    Logging::ILogger& m_logger;
    Engine::Subscription m_events;
};

}
