#pragma once

#include "Engine/Events/Signal.h"

namespace Game::Town {

// The first two signals ask the town to open and to close. `RegionShown` reports that the town is visible.
struct MetaFlowRequests {
    Engine::Signal<> EnterRegionRequested;
    Engine::Signal<> LeaveRegionRequested;
    Engine::Signal<> RegionShown;
};

}
