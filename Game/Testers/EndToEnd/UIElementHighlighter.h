#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Math/Rect.h"
#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Task.h"

namespace Game::Testers::EndToEnd {

// A frame around what is about to be touched, with a hand that comes down on it. Touches go through it.
class UIElementHighlighter : Engine::ServiceUser {
public:
    explicit UIElementHighlighter(Engine::Container& services);
    UIElementHighlighter(const UIElementHighlighter&) = delete;
    ~UIElementHighlighter();

    // In pixels of the window. Ends when the hand has come down.
    Engine::Task<> Show(Engine::Rect element, Engine::Vector2 finger);

private:
    Engine::Handle<Engine::Object> m_object;
};

}
