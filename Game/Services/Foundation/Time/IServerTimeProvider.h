#pragma once

#include <optional>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Time {

// The backend's time. Events, offers and lives use it, because players can change the clock of the device.
class IServerTimeProvider {
public:
    virtual ~IServerTimeProvider() = default;

    // Empty until the backend has responded. The response is saved, so later sessions have the time at once. After a
    // restart of the device, the time can be empty or too early until the next response.
    virtual std::optional<Engine::UtcTime> SyncedUtcTime() const = 0;

    std::optional<Engine::LocalTime> SyncedTime() const {
        const auto time = SyncedUtcTime();
        return time ? std::optional(Engine::ToLocal(*time)) : std::nullopt;
    }

    // Fires when the time becomes known, or when a response corrects it by more than a minute.
    Engine::Signal<> OnTimeSynced;

    // Requests the time, unless the last request of this session succeeded. Returns whether the last request has
    // succeeded. `Force...` always sends a request. Both send nothing while the device is offline.
    virtual Engine::Task<bool> UpdateServerTimeOrReturnAsync(Engine::CancellationToken token = {}) = 0;
    virtual Engine::Task<> ForceUpdateServerTimeAsync(Engine::CancellationToken token = {}) = 0;
};

}
