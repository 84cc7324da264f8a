#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Support {

class IUpdatePopupService {
public:
    virtual ~IUpdatePopupService() = default;
    // Whether the player must update before the game can continue. `noContent` is true if there is no level left to
    // play. The configuration has a separate minimum version for this case.
    virtual Engine::Task<bool> CanShowHardUpdate(bool noContent) = 0;
    // Whether to recommend an update that the player can skip.
    virtual bool CanShowSoftUpdate() = 0;
};

}
