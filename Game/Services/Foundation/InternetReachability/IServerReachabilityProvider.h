#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::InternetReachability {

// Tells whether the backend responds. The result is cached for some seconds.
class IServerReachabilityProvider {
public:
    virtual ~IServerReachabilityProvider() = default;
    virtual Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) = 0;
};

}
