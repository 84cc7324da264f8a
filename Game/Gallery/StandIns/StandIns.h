#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Gallery::inline StandIns {

// Registers stand-ins for everything that a window needs besides itself, such as the network, the save and the store.
// Each header in this directory has the stand-ins for one part of the game.
void InstallStandIns(Engine::Container& container);

}
