#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Purchases {

// Shows what was bought.
class IRewardsCompleteFlow {
public:
    virtual ~IRewardsCompleteFlow() = default;
    // Ends when the player has seen it, at once if there is nothing to see.
    virtual Engine::Task<> WaitForCloseAsync() = 0;
};

}
