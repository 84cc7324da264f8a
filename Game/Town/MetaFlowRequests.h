#pragma once

#include "Engine/Events/Signal.h"

namespace Game::Town {

struct MetaFlowRequests {
    Engine::Signal<> EnterRegionRequested;
    Engine::Signal<> LeaveRegionRequested;
    Engine::Signal<> RegionShown;
};

}
