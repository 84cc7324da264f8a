#pragma once

#include "Engine/Events/Signal.h"

namespace Game::Town {

// How others ask to go to the town, and to leave it, and hear that it can be seen.
struct MetaFlowRequests {
    Engine::Signal<> EnterRegionRequested;
    Engine::Signal<> LeaveRegionRequested;
    Engine::Signal<> RegionShown;
};

}
