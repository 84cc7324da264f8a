#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Deletion {

// Deletes the player's data on the device and at the backend, then ends the application.
class UserDeletionService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Throws if something is still on the device; the application goes on then. A request that the backend does not accept is
    // repeated at the next starts.
    Engine::Task<> Delete();
};

}
