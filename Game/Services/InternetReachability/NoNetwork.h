#pragma once

#include "Game/Services/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/InternetReachability/IServerReachabilityProvider.h"

namespace Game::Services::InternetReachability {

// For programs that live from what is on the device.
class NoNetwork : public IInternetReachabilityProvider, public IServerReachabilityProvider {
public:
    bool IsReachable() const override { return false; }
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken) override { co_return false; }
};

}
