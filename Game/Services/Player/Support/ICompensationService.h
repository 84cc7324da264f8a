#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Support {

// Compensates players with a gift for problems in an earlier version.
class ICompensationService {
public:
    virtual ~ICompensationService() = default;
    // Ends at once if there is no gift for the player, and otherwise when the player has received it.
    virtual Engine::Task<> CheckAndGiftCompensationIfNeededAsync() = 0;
};

}
