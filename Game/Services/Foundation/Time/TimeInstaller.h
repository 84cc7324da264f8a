#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Time {

// Registers the server time, the checks for network and server, the OnlineActionHandler, timers and the
// InactivityService. The container also needs the services of InstallFramework, the backend, the device, and the popup
// that OnlineActionHandler shows.
void InstallTime(Engine::Container& container);

}
