#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::LiveOps {

// Registers what switches features on and off. Features are whatever else is registered as ILiveOps. Whoever orders the boot
// gives LiveOpsInitializerStep its place in it.
void InstallLiveOps(Engine::Container& container);

}
