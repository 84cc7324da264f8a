#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Support {

// Registers mails to the support, gifts for what went wrong, the search for newer versions, and how long one can play
// without a network.
void InstallSupport(Engine::Container& container);

}
