#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Saves {

// For services that store data about the player's save, such as when it was last uploaded. They must delete this data
// when the game finds no readable save and creates a new one: at the first start, or if the save was lost or damaged.
class INewGameListener {
public:
    virtual ~INewGameListener() = default;
    virtual Engine::Task<> OnNewGameAsync() = 0;
};

}
