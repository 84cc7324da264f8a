#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Saves {

// For services that store something about the current game. Called before a new save is created because the device has
// none: either this is the first start, or the file was lost.
class INewGameListener {
public:
    virtual ~INewGameListener() = default;
    virtual Engine::Task<> OnNewGameAsync() = 0;
};

}
