#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::Privacy {

// How far the backend has got with deleting a player.
enum class GdprStatus : int32_t { Pending, InProgress, Completed, Canceled };
ENUM_NAMES(GdprStatus, Pending, InProgress, Completed, Canceled)

// Asks the backend to delete what it knows of the player. A request that it has not accepted is repeated at every start, as
// soon as the player is signed in, until it has.
class ConsentCleanerService : Engine::ServiceUser {
public:
    static constexpr const char* PendingDeletionKey = "gdpr_pending_user";

    using ServiceUser::ServiceUser;

    // Canceled if there is nobody to delete, or if the request has to be repeated.
    Engine::Task<GdprStatus> CleanGdprData();
    // Sends it again, if that is needed. True if the player has gone with that, and has to sign in anew.
    Engine::Task<bool> RepeatPendingDeletion();

private:
    Engine::Files::Preferences& m_preferences = Get();
    const User::UserService& m_user = Get();
};

}
