#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Support {

// Makes up for what went wrong in an earlier version.
class ICompensationService {
public:
    virtual ~ICompensationService() = default;
    // Ends at once if nothing is owed, or else when the player has taken it.
    virtual Engine::Task<> CheckAndGiftCompensationIfNeededAsync() = 0;
};

}
