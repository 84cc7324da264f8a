#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Saves {

// For services that remember something about the player's save, and must forget it when a new one is created. Called
// before that: at the first start, or if the save was lost or damaged.
class INewGameListener {
public:
    virtual ~INewGameListener() = default;
    virtual Engine::Task<> OnNewGameAsync() = 0;
};

}
