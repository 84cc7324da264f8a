#pragma once

#include <optional>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Time {

// The time for all that must not change when the player sets the device's clock: events, offers, lives.
class IServerTimeProvider {
public:
    virtual ~IServerTimeProvider() = default;

    // None until the server has been heard, in this run or in an earlier one. From then on there always is a time.
    virtual std::optional<Engine::UtcTime> SyncedUtcTime() const = 0;

    // The same on the clocks where the player is.
    std::optional<Engine::LocalTime> SyncedTime() const {
        const auto time = SyncedUtcTime();
        return time ? std::optional(Engine::ToLocal(*time)) : std::nullopt;
    }

    // Fires once, when the time becomes known; not at all if it was known from the start.
    Engine::Signal<> OnTimeSynced;

    // Asks the server unless it has answered in this run; the other one asks in any case. Neither does when the device is
    // offline.
    virtual Engine::Task<> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token = {}) = 0;
    virtual Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token = {}) = 0;
};

}
