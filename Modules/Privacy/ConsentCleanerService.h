#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::Privacy {

// How far the backend has got with deleting a player.
enum class GdprStatus : int32_t { Pending, InProgress, Completed, Canceled };
ENUM_NAMES(GdprStatus, Pending, InProgress, Completed, Canceled)

// Asks the backend to delete what it knows of the player. A request that it has not accepted, or that could not be sent, is
// repeated whenever the player has signed in, until it has.
class ConsentCleanerService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Canceled if the request has to be repeated.
    Engine::Task<GdprStatus> CleanGdprData();
    // Sends it again, if that is needed. To be called when the device has signed in by itself. True if the player has gone with
    // that, and has to sign in anew.
    Engine::Task<bool> RepeatPendingDeletion();

    // Whether this player wants to be forgotten, and the backend has not agreed yet.
    static bool IsLeaving(const Engine::Files::Preferences& preferences, const User::UserService& user);

private:
    Engine::Files::Preferences& m_preferences = Get();
    const User::UserService& m_user = Get();
};

}
