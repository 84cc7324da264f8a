#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Task.h"

namespace Game::Testers::EndToEnd {

// Draws a frame around the element that is about to be touched, and a hand that seems to press it.
class UIElementHighlighter : Engine::ServiceUser {
public:
    explicit UIElementHighlighter(Engine::Container& services);
    UIElementHighlighter(const UIElementHighlighter&) = delete;
    ~UIElementHighlighter();

    // Both parameters are in pixels of the window. The task ends when the hand has stopped moving.
    Engine::Task<> Show(Engine::Rect element, Engine::Vector2 finger);

private:
    Engine::Handle<Engine::Object> m_object;
};

}
