#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/Boot/BootstrapService.h"

namespace Velmora {

// Registers what every application of ours stands on: boot, states, controllers, memory contexts, layer events, the events
// of its life and the count of its sessions. The container has to know the frame, the world, its templates and pictures, the
// preferences, the global logger and the signal of the window's events. Boot steps, states and their hooks are whatever else
// is registered as such.
void InstallFramework(Engine::Container& container, Boot::BootstrapSettings bootstrap = {});

}
