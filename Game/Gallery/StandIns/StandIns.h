#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Gallery::inline StandIns {

// Registers stand-ins for everything that a window needs besides itself, such as the network, the save and the store.
// Stand-ins for the windows of a single room have a header of their own.
void InstallStandIns(Engine::Container& container);

}
