#pragma once

#include <optional>

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Game::Services::Time {

// The player's local time as reported by the backend. The backend determines the time zone, which can differ from that
// of the device. Only used by testers.
class LocalServerTimeProvider {
public:
    LocalServerTimeProvider(Velmora::ServerTime::ServerTimeService& serverTime,
                            const InternetReachability::IInternetReachabilityProvider& internet)
        : m_serverTime(serverTime), m_internet(internet) {}

    // Empty until the backend has responded.
    std::optional<Engine::LocalTime> LocalServerTime() const {
        const auto time = m_serverTime.Time();
        return time ? std::optional(Engine::LocalTime(*time)) : std::nullopt;
    }

    Engine::Task<> UpdateLocalServerTimeOrReturnAsync(Engine::CancellationToken token = {}) {
        if (m_serverTime.Status() != Velmora::ServerTime::ServerTimeStatus::Synced) {
            co_await ForceUpdateLocalServerTimeAsync(std::move(token));
        }
    }
    Engine::Task<> ForceUpdateLocalServerTimeAsync(Engine::CancellationToken token = {}) {
        if (m_internet.IsReachable()) {
            co_await m_serverTime.UpdateServerTimeAsync(Velmora::Http::NoRetry, std::move(token));
        }
    }

    Engine::Ticks ShiftLocalServerTime() const { return m_serverTime.shift; }
    void SetShiftLocalServerTime(Engine::Ticks shift) { m_serverTime.shift = shift; }

private:
    Velmora::ServerTime::ServerTimeService& m_serverTime;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
};

}
