#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Device {

// Registers the services for the version of the application, the watchdog, the diagnostics of levels, and the ids for
// analytics and attribution. The container must already have the storage, the configuration, the player's save, the
// backend and the device. The caller must add AppsflyerUserIdSyncStep to the boot sequence.
void InstallDevice(Engine::Container& container);

}
