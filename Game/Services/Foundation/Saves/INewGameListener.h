#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Saves {

// For services that store something about the current game. Called before the game creates a new save: at the first
// start, or if the save was lost or damaged.
class INewGameListener {
public:
    virtual ~INewGameListener() = default;
    virtual Engine::Task<> OnNewGameAsync() = 0;
};

}
