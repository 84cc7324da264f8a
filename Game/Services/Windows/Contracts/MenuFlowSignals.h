#pragma once

#include "Engine/Events/ReactiveProperty.h"
#include "Engine/Events/Signal.h"

namespace Game::Services::Windows {

// What the main screen tells the state that it belongs to.
struct MenuFlowSignals {
    explicit MenuFlowSignals(const Engine::ErrorReporter& errors) : IsRootScreenShown(errors) {}

    // Everything before a level is done, and the game shall enter it.
    Engine::Signal<> PlayRequested;
    Engine::Signal<> MiniGameRequested;
    Engine::ReactiveProperty<bool> IsRootScreenShown;
};

}
