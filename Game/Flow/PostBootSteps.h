#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the last startup steps, which run when the player's data and the configuration are loaded. Other
// directories register more of these steps.
void InstallPostBootSteps(Engine::Container& container);

}
