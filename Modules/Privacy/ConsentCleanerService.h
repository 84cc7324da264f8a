#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::Privacy {

// The state of the deletion at the backend.
enum class GdprStatus : int32_t { Pending, InProgress, Completed, Canceled };
ENUM_NAMES(GdprStatus, Pending, InProgress, Completed, Canceled)

// Asks the backend to delete the player's data. If the request could not be sent or was not accepted,
// RepeatPendingDeletion repeats it.
class ConsentCleanerService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Returns Canceled if the request has to be repeated.
    Engine::Task<GdprStatus> CleanGdprData();
    // Repeats a pending request. Call it after the automatic sign-in. Returns true if the backend has accepted the
    // request. In that case, sign the player in again: the old account is deleted.
    Engine::Task<bool> RepeatPendingDeletion();

    // Whether the player has asked for the deletion, and the backend has not accepted it yet.
    static bool IsDeletionPending(const Engine::Files::Preferences& preferences, const User::UserService& user);

private:
    Engine::Files::Preferences& m_preferences = Get();
    const User::UserService& m_user = Get();
};

}
