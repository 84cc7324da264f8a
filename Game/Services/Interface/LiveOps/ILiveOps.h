#pragma once

#include <string_view>

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// An event or offer that the configuration can switch on and off. LiveOpsService calls these functions.
class ILiveOps {
public:
    virtual ~ILiveOps() = default;

    // Id in the configuration.
    virtual std::string_view Id() const = 0;

    // Called when the game starts, even if the feature is switched off. If it fails, it is called again before the next
    // attempt to enable the feature.
    virtual Engine::Task<> InitializeAsync() = 0;
    virtual Engine::Task<> EnableAsync() = 0;
    virtual Engine::Task<> DisableAsync() = 0;

    // Whether the feature is available to the player now. Depends, for example, on the player's level and on the
    // schedule of the event.
    virtual bool IsAvailable() const { return true; }
};

}
