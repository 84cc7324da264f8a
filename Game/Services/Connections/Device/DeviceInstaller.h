#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Device {

// Registers the small services around the device: versions, the watchdog, and the ids by which others know the player. The
// container has to know the storage, the configuration, the player's save and the access to backend and device. Whoever
// orders the boot gives AppsflyerUserIdSyncStep its place in it.
void InstallDevice(Engine::Container& container);

}
