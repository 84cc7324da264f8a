#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Saves {

// For services that store something about the current game. Called before a new save is created because the device has
// none that can be read: either this is the first start, or the file was lost or damaged.
class INewGameListener {
public:
    virtual ~INewGameListener() = default;
    virtual Engine::Task<> OnNewGameAsync() = 0;
};

}
