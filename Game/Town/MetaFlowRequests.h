#pragma once

#include "Engine/Events/Signal.h"

namespace Game::Town {

// How others ask to go to the town, and to leave it.
struct MetaFlowRequests {
    Engine::Signal<> EnterRegionRequested;
    Engine::Signal<> LeaveRegionRequested;
};

}
