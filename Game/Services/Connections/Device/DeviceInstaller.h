#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Device {

// The container must already have the storage, the configuration, the player's save, the backend and the device. The
// caller must add AppsflyerUserIdSyncStep to the boot sequence.
void InstallDevice(Engine::Container& container);

}
