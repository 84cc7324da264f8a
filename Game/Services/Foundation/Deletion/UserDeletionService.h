#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Deletion {

// Deletes the player's data on the device and at the backend, then ends the application. The caller must first delete
// the player's save and the level in progress.
class UserDeletionService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Throws if some data could not be deleted from the device. The application then keeps running. If the backend does
    // not accept the deletion request, the game repeats the request at its next starts.
    Engine::Task<> Delete();
};

}
