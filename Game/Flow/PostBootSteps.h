#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// The post-boot steps run last, after the player's data and the configuration have been loaded.
void InstallPostBootSteps(Engine::Container& container);

}
