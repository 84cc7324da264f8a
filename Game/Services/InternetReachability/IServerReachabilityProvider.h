#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::InternetReachability {

// Whether the backend answers. It may be asked for that, so the answer can take a while.
class IServerReachabilityProvider {
public:
    virtual ~IServerReachabilityProvider() = default;
    virtual Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) = 0;
};

}
