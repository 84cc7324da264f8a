#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

// Registers the analytics events of events and offers, and the parameters that they add to other events.
void InstallLiveOpsAnalytics(Engine::Container& container);

}
