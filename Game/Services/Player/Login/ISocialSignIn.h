#pragma once

#include <optional>
#include <vector>

#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Login/AuthAdapterId.h"

namespace Game::Services::Login {

using Velmora::Login::AuthAdapterId;

// Links the player's progress with a social account, so that it can be restored on another phone.
class ISocialSignIn {
public:
    virtual ~ISocialSignIn() = default;

    // Empty if social sign-in or cloud save is switched off.
    virtual std::vector<AuthAdapterId> GetSignInMethods() const = 0;
    virtual std::optional<AuthAdapterId> SignedInWith() const = 0;
    // Uploads the progress of this device before the sign-in. The cloud save may ask the player which save to keep,
    // even after this task has ended.
    virtual Engine::Task<> SignInWithSocialAsync(AuthAdapterId adapterId, Engine::CancellationToken token) = 0;
};

}
