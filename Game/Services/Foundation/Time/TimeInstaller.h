#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Time {

// Registers the server's time, whether the network and the server can be reached, what needs them, timers, and the watch
// over a player who does nothing. The container has to know the framework, the access to the backend and the device, and
// the window of OnlineActionHandler.
void InstallTime(Engine::Container& container);

}
