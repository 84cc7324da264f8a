#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

// Registers every event and offer, and what they share.
void InstallLiveOps(Engine::Container& container);

}
