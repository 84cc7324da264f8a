#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Reachability {

class IServerReachabilityProvider {
public:
    virtual ~IServerReachabilityProvider() = default;

    // Whether the backend answers. An answer holds for some seconds, after which it is asked again.
    virtual Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) = 0;
};

}
