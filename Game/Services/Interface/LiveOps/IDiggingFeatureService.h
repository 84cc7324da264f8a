#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// The player digs for gems, with shovels that levels bring.
class IDiggingFeatureService {
public:
    virtual ~IDiggingFeatureService() = default;
    // The player has not seen it yet.
    virtual bool IsFirstShowReady() const = 0;
    // Shows it then, and ends when the player is done with it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
