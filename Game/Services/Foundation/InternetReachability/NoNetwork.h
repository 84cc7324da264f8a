#pragma once

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"

namespace Game::Services::InternetReachability {

class NoNetwork : public IInternetReachabilityProvider, public IServerReachabilityProvider {
public:
    bool IsReachable() const override { return false; }
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken) override { co_return false; }
};

}
