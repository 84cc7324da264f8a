#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// The digging event. The player digs for gems with spades that are won in levels.
class IDiggingFeatureService {
public:
    virtual ~IDiggingFeatureService() = default;
    // Whether the player has not seen the event yet.
    virtual bool IsFirstShowReady() const = 0;
    // If the player has not seen the event yet, shows it. Ends when the player has left it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
