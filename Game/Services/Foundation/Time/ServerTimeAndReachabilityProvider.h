#pragma once

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Game::Services::Time {

struct ServerReachabilitySettings {
    int32_t requestCooldownSeconds = 10;  // how long IsServerReachable returns the last result without a new request
    RECORD(ServerReachabilitySettings);
};

// Requests the time from the backend. The backend counts as reachable if it responds.
class ServerTimeAndReachabilityProvider : public IServerTimeProvider,
                                          public InternetReachability::IServerReachabilityProvider {
public:
    ServerTimeAndReachabilityProvider(Velmora::ServerTime::ServerTimeService& serverTime,
                                      const InternetReachability::IInternetReachabilityProvider& internet,
                                      const Engine::Clock& clock, ServerReachabilitySettings settings = {});

    // Offset that is added to the time, for testers.
    Engine::Ticks ShiftServerTime() const { return m_serverTime.shift; }
    void SetShiftServerTime(Engine::Ticks shift) { m_serverTime.shift = shift; }

    std::optional<Engine::UtcTime> SyncedUtcTime() const override;
    Engine::Task<bool> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token = {}) override;
    Engine::Task<bool> IsServerReachable(Engine::CancellationToken token = {}) override;

private:
    bool IsSynced() const;
    Engine::Task<> Update(Engine::CancellationToken token);

    Velmora::ServerTime::ServerTimeService& m_serverTime;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
    const Engine::Clock& m_clock;
    const ServerReachabilitySettings m_settings;
    std::optional<double> m_lastUpdateTime;
    Engine::Subscription m_synced;
};

}
