#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Deletion {

// A service that stores data about the player outside of the save. It deletes this data when the player asks for it.
class IDeletionDataListener {
public:
    virtual ~IDeletionDataListener() = default;
    virtual Engine::Task<> DeleteDataAsync() = 0;
};

}
