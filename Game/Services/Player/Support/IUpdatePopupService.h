#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Support {

// Decides whether the player must be told about a newer version.
class IUpdatePopupService {
public:
    virtual ~IUpdatePopupService() = default;
    // Whether the player must update before the game can continue. `noContent` is true if there is no level left to play.
    virtual Engine::Task<bool> CanShowHardUpdate(bool noContent) = 0;
    virtual bool CanShowSoftUpdate() = 0;
};

}
