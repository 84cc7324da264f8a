#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// The digging event. The player digs for gems with spades that are won in levels.
class IDiggingFeatureService {
public:
    virtual ~IDiggingFeatureService() = default;
    // Whether an event is running that the player has not seen yet.
    virtual bool IsFirstShowReady() const = 0;
    // If IsFirstShowReady, shows the event. Ends when the player has left it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
