#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the last steps of the start, which run when the player's data and the configuration are loaded. Rooms add
// steps of their own.
void InstallPostBootSteps(Engine::Container& container);

}
