#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

// Registers the analytics of all events and offers.
void InstallLiveOpsAnalytics(Engine::Container& container);

}
