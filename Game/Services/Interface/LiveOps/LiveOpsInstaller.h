#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::LiveOps {

// LiveOpsService manages every feature that is registered as ILiveOps. The caller must add LiveOpsInitializerStep to
// the boot sequence.
void InstallLiveOps(Engine::Container& container);

}
