#pragma once

#include <map>

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Engine/Input/TouchInput.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::Input {

// The state of one finger. Positions are in pixels of the window.
struct InputData {
    bool isOverUI = false;
    Engine::Vector2 startScreenPosition;
    Engine::Vector2 lastScreenPosition;
    Engine::Vector2 screenPosition;
};

// Reports each finger on the screen, for code that needs more than presses and drags.
class TouchGestureAdapter {
public:
    TouchGestureAdapter(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent, Engine::ITouchSurface& interface)
        : m_windowEvent(windowEvent), m_interface(interface) {}

    // Starts the reports. Always returns true.
    Engine::Task<bool> Initialize(Engine::CancellationToken token = {});
    void Dispose() { m_events.End(); }

    Engine::Signal<const InputData&> FingerDown;
    Engine::Signal<const InputData&> FingerUpdate;
    Engine::Signal<const InputData&> FingerUp;

    bool IsTouched() const { return !m_fingers.empty(); }

private:
    void Take(const Engine::Drawing::TouchEvent& touch);

    Engine::Signal<const Engine::Drawing::WindowEvent&>& m_windowEvent;
    Engine::ITouchSurface& m_interface;
    std::map<int, InputData> m_fingers;
    Engine::Subscription m_events;
};

using ITouchService = TouchGestureAdapter;

}
