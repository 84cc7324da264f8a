#pragma once

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Windows {

// Tells of the back key of the device. Nothing inserts its check into the loop: in this game the key closes no window, so
// that nobody leaves a level by mistake.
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
