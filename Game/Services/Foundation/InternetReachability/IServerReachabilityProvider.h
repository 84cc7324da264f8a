#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::InternetReachability {

// Whether the backend answers. An answer holds for some seconds, after which the backend is asked again; that can take a while.
class IServerReachabilityProvider {
public:
    virtual ~IServerReachabilityProvider() = default;
    virtual Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) = 0;
};

}
