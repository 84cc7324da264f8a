#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Gallery::inline StandIns {

// Registers the services that windows need. Some are stand-ins, for example for the server, the saved files and the
// store.
void InstallStandIns(Engine::Container& container);

}
