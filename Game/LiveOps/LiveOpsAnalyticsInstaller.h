#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

// What events and offers tell of themselves, and add to what others tell.
void InstallLiveOpsAnalytics(Engine::Container& container);

}
