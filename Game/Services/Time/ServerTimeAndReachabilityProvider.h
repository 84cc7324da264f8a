#pragma once

#include "Game/Services/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/InternetReachability/IServerReachabilityProvider.h"
#include "Game/Services/Time/IServerTimeProvider.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Game::Services::Time {

// Asks the backend for the time, by which it also learns whether the backend is there.
class ServerTimeAndReachabilityProvider : public IServerTimeProvider,
                                          public InternetReachability::IServerReachabilityProvider {
public:
    ServerTimeAndReachabilityProvider(Velmora::ServerTime::ServerTimeService& serverTime,
                                      const InternetReachability::IInternetReachabilityProvider& internet,
                                      const Engine::Clock& clock);

    std::optional<Engine::UtcTime> SyncedUtcTime() const override;
    Engine::Task<> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) override;

private:
    bool IsSynced() const;
    Engine::Task<> Update(Engine::CancellationToken token);

    Velmora::ServerTime::ServerTimeService& m_serverTime;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
    const Engine::Clock& m_clock;
    std::optional<double> m_lastUpdateTime;
    Engine::Subscription m_firstSync;
};

}
