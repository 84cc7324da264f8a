#include "Game/Services/Foundation/Time/ServerTimeAndReachabilityProvider.h"

namespace Game::Services::Time {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::ServerTime::ServerTimeStatus;

RECORD_MEMBERS(ServerReachabilitySettings, "Game.Services.Time.ServerReachabilitySettings", requestCooldownSeconds)

ServerTimeAndReachabilityProvider::ServerTimeAndReachabilityProvider(
    Velmora::ServerTime::ServerTimeService& serverTime, const InternetReachability::IInternetReachabilityProvider& internet,
    const Engine::Clock& clock, ServerReachabilitySettings settings)
    : m_serverTime(serverTime), m_internet(internet), m_clock(clock), m_settings(settings),
      m_synced(serverTime.OnTimeSynced.Subscribe([this] { OnTimeSynced.Fire(); })) {}

std::optional<Engine::UtcTime> ServerTimeAndReachabilityProvider::SyncedUtcTime() const {
    const auto time = m_serverTime.Time();
    return time ? std::optional(Engine::UtcTime(*time)) : std::nullopt;
}

bool ServerTimeAndReachabilityProvider::IsSynced() const { return m_serverTime.Status() == ServerTimeStatus::Synced; }

Task<bool> ServerTimeAndReachabilityProvider::UpdateServerTimeOrReturnAsync(CancellationToken token) {
    if (!IsSynced()) co_await ForceUpdateServerTimeAsync(std::move(token));
    co_return IsSynced();
}

Task<> ServerTimeAndReachabilityProvider::ForceUpdateServerTimeAsync(CancellationToken token) {
    if (m_internet.IsReachable()) co_await Update(std::move(token));
}

Task<bool> ServerTimeAndReachabilityProvider::IsServerReachable(CancellationToken token) {
    const bool isUpdating = m_serverTime.Status() == ServerTimeStatus::Updating;
    if (isUpdating || !m_lastUpdateTime || m_clock.Seconds() - *m_lastUpdateTime > m_settings.requestCooldownSeconds) {
        co_await Update(std::move(token));
    }
    co_return IsSynced();
}

Task<> ServerTimeAndReachabilityProvider::Update(CancellationToken token) {
    co_await m_serverTime.UpdateServerTimeAsync(Velmora::Http::NoRetry, std::move(token));
    m_lastUpdateTime = m_clock.Seconds();
}

}
