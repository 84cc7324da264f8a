#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Gallery::inline StandIns {

// Registers something in the place of all that needs more than a window: the network, the player's save, money. Each room has
// a header of its own for what only its windows ask for.
void InstallStandIns(Engine::Container& container);

}
