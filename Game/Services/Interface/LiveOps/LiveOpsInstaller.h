#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::LiveOps {

// The caller must add LiveOpsInitializerStep to the boot sequence.
void InstallLiveOps(Engine::Container& container);

}
