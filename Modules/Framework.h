#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/Boot/BootstrapService.h"

namespace Velmora {

// Registers the services that every application of ours uses: assets and their lifetimes, boot, states, controllers,
// events between parts of the application that don't know each other, pause and focus events, and the count of
// sessions. The container must provide the frame, the world, its templates and sprites, the preferences, the global
// logger and the signal for window events. The services also use all boot steps and state hooks that are registered in
// the container.
void InstallFramework(Engine::Container& container, Boot::BootstrapSettings bootstrap = {});

}
