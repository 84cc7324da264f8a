#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the BootstrapService, which runs all steps of the game's start. Also registers some of the post-boot steps.
// These run last, after the player's data and the configuration have been loaded. Other directories register more.
void InstallPostBootSteps(Engine::Container& container);

}
