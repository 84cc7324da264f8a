#pragma once

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Game::Services::Time {

struct ServerReachabilitySettings {
    int32_t requestCooldownSeconds = 10;  // for which it is believed what the backend's last answer, or silence, has said
    RECORD(ServerReachabilitySettings);
};

// Asks the backend for the time, by which it also learns whether the backend is there.
class ServerTimeAndReachabilityProvider : public IServerTimeProvider,
                                          public InternetReachability::IServerReachabilityProvider {
public:
    ServerTimeAndReachabilityProvider(Velmora::ServerTime::ServerTimeService& serverTime,
                                      const InternetReachability::IInternetReachabilityProvider& internet,
                                      const Engine::Clock& clock, ServerReachabilitySettings settings = {});

    // For testers: the clock shows so much more.
    Engine::Ticks ShiftServerTime() const { return m_serverTime.shift; }
    void SetShiftServerTime(Engine::Ticks shift) { m_serverTime.shift = shift; }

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
    const ServerReachabilitySettings m_settings;
    std::optional<double> m_lastUpdateTime;
    Engine::Subscription m_firstSync;
};

}
