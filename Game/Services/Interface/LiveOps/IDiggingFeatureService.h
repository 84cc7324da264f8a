#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// The player digs for gems with spades that are won in levels.
class IDiggingFeatureService {
public:
    virtual ~IDiggingFeatureService() = default;
    // Whether the main screen should open the event's screen without a tap. It does so only once for each player, not
    // in every event.
    virtual bool IsFirstShowReady() const = 0;
    // If IsFirstShowReady, opens the screen of the event. Ends when the player has left it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
