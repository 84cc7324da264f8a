#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

// Registers all events and offers, and their common services.
void InstallLiveOps(Engine::Container& container);

}
