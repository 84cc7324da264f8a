#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Gallery::inline StandIns {

// Registers the services that windows need. Some are stand-ins, for example for the server, the saved files and the
// store. The other headers in this directory each cover one part of the game.
void InstallStandIns(Engine::Container& container);

}
