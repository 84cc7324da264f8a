#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// Players race against each other from Friday to Sunday, a step for every won level.
class IWeekendRaceSystem {
public:
    virtual ~IWeekendRaceSystem() = default;
    // There is something to see on the main screen.
    virtual bool ShouldExitToMain() const = 0;
    // Shows it, and ends when the player is done with it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
