#pragma once

#include <optional>

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Modules/ServerTime/ServerTimeService.h"

namespace Game::Services::Time {

// What a clock on the wall shows where the backend has the player's account. Only testers want to know.
class LocalServerTimeProvider {
public:
    LocalServerTimeProvider(Velmora::ServerTime::ServerTimeService& serverTime,
                            const InternetReachability::IInternetReachabilityProvider& internet)
        : m_serverTime(serverTime), m_internet(internet) {}

    // None until the backend has been heard.
    std::optional<Engine::LocalTime> LocalServerTime() const {
        const auto time = m_serverTime.Time();
        return time ? std::optional(Engine::LocalTime(*time)) : std::nullopt;
    }

    // Asks the backend unless it has answered in this run; the other one asks in any case. Neither does when the device is
    // offline.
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

    // The clock shows so much more.
    Engine::Ticks ShiftLocalServerTime() const { return m_serverTime.shift; }
    void SetShiftLocalServerTime(Engine::Ticks shift) { m_serverTime.shift = shift; }

private:
    Velmora::ServerTime::ServerTimeService& m_serverTime;
    const InternetReachability::IInternetReachabilityProvider& m_internet;
};

}
