#pragma once

#include "Engine/Events/Signal.h"

namespace Game::Town {

// Signals to open and close the town. `RegionShown` fires when the town is visible.
struct MetaFlowRequests {
    Engine::Signal<> EnterRegionRequested;
    Engine::Signal<> LeaveRegionRequested;
    Engine::Signal<> RegionShown;
};

}
