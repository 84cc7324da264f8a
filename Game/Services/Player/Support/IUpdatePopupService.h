#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Support {

// Knows whether the player is to be told of a newer version.
class IUpdatePopupService {
public:
    virtual ~IUpdatePopupService() = default;
    // The game cannot go on without it. `noContent`: there is no level left to play.
    virtual Engine::Task<bool> CanShowHardUpdate(bool noContent) = 0;
    virtual bool CanShowSoftUpdate() = 0;
};

}
