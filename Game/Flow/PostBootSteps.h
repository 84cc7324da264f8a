#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the BootstrapService, which runs all steps of the game's start. The post-boot steps run last, after the
// player's data and the configuration have been loaded. Some of them are registered here, the others by the installers
// of their rooms.
void InstallPostBootSteps(Engine::Container& container);

}
