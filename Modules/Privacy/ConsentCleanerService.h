#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::Privacy {

enum class GdprStatus : int32_t { Pending, InProgress, Completed, Canceled };
ENUM_NAMES(GdprStatus, Pending, InProgress, Completed, Canceled)

// Asks the backend to delete the player's data.
class ConsentCleanerService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Returns Canceled if the request has to be repeated.
    Engine::Task<GdprStatus> CleanGdprData();
    // Call this after the automatic sign-in. Returns true if the backend has accepted the request. In that case, sign
    // the player in again: the old account is deleted.
    Engine::Task<bool> RepeatPendingDeletion();

    static bool IsDeletionPending(const Engine::Files::Preferences& preferences, const User::UserService& user);

private:
    Engine::Files::Preferences& m_preferences = Get();
    const User::UserService& m_user = Get();
};

}
