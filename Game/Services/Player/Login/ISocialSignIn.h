#pragma once

#include <optional>
#include <vector>

#include "Engine/Tasks/Cancellation.h"
#include "Engine/Tasks/Task.h"
#include "Modules/Login/AuthAdapterId.h"

namespace Game::Services::Login {

using Velmora::Login::AuthAdapterId;

// Keeps the player's progress beyond this phone, with an account that they have elsewhere.
class ISocialSignIn {
public:
    virtual ~ISocialSignIn() = default;

    // What is offered here.
    virtual std::vector<AuthAdapterId> Ways() const = 0;
    // With which one the player has signed in, if with any.
    virtual std::optional<AuthAdapterId> SignedInWith() const = 0;
    // First makes sure that the progress of this device is on the server.
    virtual Engine::Task<> SignInWithSocialAsync(AuthAdapterId adapterId, Engine::CancellationToken token) = 0;
};

}
