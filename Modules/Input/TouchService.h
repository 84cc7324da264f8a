#pragma once

#include <map>

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/Signal.h"
#include "Engine/Input/TouchInput.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::Input {

// A finger at one moment. Positions are pixels of the window.
struct InputData {
    bool isOverUI = false;
    Engine::Vector2 startScreenPosition;
    Engine::Vector2 lastScreenPosition;
    Engine::Vector2 screenPosition;
};

// Tells of fingers as such, for those who want more than presses and drags.
class TouchGestureAdapter {
public:
    // `interface` says what lies below a finger.
    TouchGestureAdapter(Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent, Engine::ITouchSurface& interface)
        : m_windowEvent(windowEvent), m_interface(interface) {}

    // False if there are no fingers to tell of.
    Engine::Task<bool> Initialize(Engine::CancellationToken token = {});
    void Dispose() { m_events.End(); }

    Engine::Signal<const InputData&> FingerDown;
    Engine::Signal<const InputData&> FingerUpdate;
    Engine::Signal<const InputData&> FingerUp;

private:
    void Take(const Engine::Drawing::TouchEvent& touch);

    Engine::Signal<const Engine::Drawing::WindowEvent&>& m_windowEvent;
    Engine::ITouchSurface& m_interface;
    std::map<int, InputData> m_fingers;
    Engine::Subscription m_events;
};

using ITouchService = TouchGestureAdapter;

}
