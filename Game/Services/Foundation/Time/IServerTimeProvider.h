#pragma once

#include <optional>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Time {

// The time of the backend, for events, offers and lives: players can change the device's clock.
class IServerTimeProvider {
public:
    virtual ~IServerTimeProvider() = default;

    // None until the server has answered once, in this session or an earlier one.
    virtual std::optional<Engine::UtcTime> SyncedUtcTime() const = 0;

    // The same in the time zone of the device.
    std::optional<Engine::LocalTime> SyncedTime() const {
        const auto time = SyncedUtcTime();
        return time ? std::optional(Engine::ToLocal(*time)) : std::nullopt;
    }

    // Fires when the time becomes known or is corrected: the saved clock can be behind after a restart of the device.
    Engine::Signal<> OnTimeSynced;

    // Asks the server unless it has answered in this session, and returns whether it has. `Force...` always asks. Neither
    // does while the device is offline.
    virtual Engine::Task<bool> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token = {}) = 0;
    virtual Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token = {}) = 0;
};

}
