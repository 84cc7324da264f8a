#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Town {

// Registers the town that is built with stars.
void InstallTown(Engine::Container& container);

}
