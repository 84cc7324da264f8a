#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"

namespace Engine {
class Button;
}

namespace Velmora::Input {

// Lets players shorten animations that block a button which they already see.
class Impatience : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Waits for the animations. If the player taps the button meanwhile, they run to their end several times faster, and
    // the result is true. The caller then presses the button with `TouchInput::Click`. Touches stay blocked for a
    // moment, because the player may still be tapping.
    Engine::Task<bool> HurryOnTapAsync(Engine::Task<>& animations, Engine::Button& button);

private:
    Engine::ServiceTasks m_blocking{Services()};
};

}
