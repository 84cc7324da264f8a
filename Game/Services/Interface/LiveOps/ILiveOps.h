#pragma once

#include <string_view>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// A feature that is switched on and off from afar: an event, an offer. LiveOpsService calls it.
class ILiveOps {
public:
    virtual ~ILiveOps() = default;

    // Its name in the configuration.
    virtual std::string_view Id() const = 0;

    // Called until it has succeeded once, before the feature is first enabled.
    virtual Engine::Task<> InitializeAsync() = 0;
    virtual Engine::Task<> EnableAsync() = 0;
    virtual Engine::Task<> DisableAsync() = 0;

    // Whether the player may have it now: the level is high enough, the event has begun.
    virtual bool IsAvailable() const { return true; }
};

}
