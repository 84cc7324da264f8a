#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Support {

// Compensates players with a gift for problems in an earlier version.
class ICompensationService {
public:
    virtual ~ICompensationService() = default;
    virtual Engine::Task<> CheckAndGiftCompensationIfNeededAsync() = 0;
};

}
