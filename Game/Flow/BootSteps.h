#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers all by which the game gets ready, in its order.
void InstallBootSteps(Engine::Container& container);

}
