#include "Modules/Input/TouchService.h"

namespace Velmora::Input {

Engine::Task<bool> TouchGestureAdapter::Initialize(Engine::CancellationToken) {
    m_events = m_windowEvent.Subscribe([this](const Engine::Drawing::WindowEvent& event) {
        if (const auto* touch = std::get_if<Engine::Drawing::TouchEvent>(&event)) Take(*touch);
    });
    co_return true;
}

void TouchGestureAdapter::Take(const Engine::Drawing::TouchEvent& touch) {
    using Phase = Engine::Drawing::TouchEvent::Phase;
    if (touch.phase == Phase::Down) m_fingers[touch.finger] = {false, touch.position, touch.position, touch.position};
    const auto found = m_fingers.find(touch.finger);
    if (found == m_fingers.end()) return;
    InputData& finger = found->second;
    // A touch that was cancelled by the system has no position.
    const Engine::Vector2 position = touch.phase == Phase::Lost ? finger.screenPosition : touch.position;
    finger.lastScreenPosition = std::exchange(finger.screenPosition, position);
    finger.isOverUI = m_interface.HitTest(position) != nullptr;
    const InputData data = finger;
    switch (touch.phase) {
        case Phase::Down:
            FingerDown.Fire(data);
            break;
        case Phase::Move:
            FingerUpdate.Fire(data);
            break;
        case Phase::Up:
        case Phase::Lost:
            m_fingers.erase(found);
            FingerUp.Fire(data);
            break;
    }
}

}
