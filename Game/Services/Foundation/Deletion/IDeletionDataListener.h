#pragma once

#include "Engine/Tasks/Task.h"

namespace Game::Services::Deletion {

// For services that store data about the player outside of the save. Called when the player asks to delete their data.
class IDeletionDataListener {
public:
    virtual ~IDeletionDataListener() = default;
    virtual Engine::Task<> DeleteDataAsync() = 0;
};

}
