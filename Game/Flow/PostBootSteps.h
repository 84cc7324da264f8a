#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the BootstrapService, which runs all startup steps, and some of the last steps. These post-boot steps run
// after the player's data and the configuration have been loaded. Other directories register more of them.
void InstallPostBootSteps(Engine::Container& container);

}
