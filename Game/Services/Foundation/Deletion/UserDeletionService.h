#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Deletion {

// Forgets the player: on the device, and at the backend. The game is over then, and begins anew.
class UserDeletionService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    // Throws if something is still on the device; then the game goes on. What the backend does not accept now, it is asked for
    // again at the next starts.
    Engine::Task<> Delete();
};

}
