#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::LiveOps {

// Registers the service that switches features on and off. It manages everything that is registered as ILiveOps. The
// caller must add LiveOpsInitializerStep to the boot sequence.
void InstallLiveOps(Engine::Container& container);

}
