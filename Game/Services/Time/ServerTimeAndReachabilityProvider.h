#pragma once

#include "Game/Services/Reachability/IServerReachabilityProvider.h"
#include "Game/Services/Time/IServerTimeProvider.h"
#include "Modules/ServerTime/ServerTimeService.h"
#include "Platform/Device/Device.h"

namespace Game::Services::Time {

// Asks the backend for the time, by which it also learns whether the backend is there.
class ServerTimeAndReachabilityProvider : public IServerTimeProvider, public Reachability::IServerReachabilityProvider {
public:
    ServerTimeAndReachabilityProvider(Velmora::ServerTime::ServerTimeService& serverTime, const Platform::Device& device,
                                      const Engine::Clock& clock);

    std::optional<Engine::UtcTime> SyncedUtcTime() const override;
    Engine::Task<> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) override;

private:
    bool IsSynced() const;
    Engine::Task<> Update(Engine::CancellationToken token);

    Velmora::ServerTime::ServerTimeService& m_serverTime;
    const Platform::Device& m_device;
    const Engine::Clock& m_clock;
    std::optional<double> m_lastUpdateTime;
    Engine::Subscription m_firstSync;
};

}
