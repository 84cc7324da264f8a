#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Deletion {

// Whoever keeps something about the player outside of the save. It goes when the player asks for it.
class IDeletionDataListener {
public:
    virtual ~IDeletionDataListener() = default;
    virtual Engine::Task<> DeleteDataAsync() = 0;
};

}
