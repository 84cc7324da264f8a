#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "Modules/Login/AuthAdapterId.h"
#include "Modules/User/UserService.h"

namespace Velmora::Login {

enum class InitializeResult : int32_t { Fail, Success, Canceled, AlreadyInitialized };
ENUM_NAMES(InitializeResult, Fail, Success, Canceled, AlreadyInitialized)

enum class AuthResult : int32_t {
    Fail,
    Success,
    Canceled,
    Conflict,        // the sign-in leads to more than one account: somebody has to choose, and merge them
    ClientNotFound,  // nobody signs in that way here
    TokenNotReceived,
    StateTransitionError,  // not now
    HttpError,
    AccountChanged,  // not in use
    UnsupportedPlatform,
};
ENUM_NAMES(AuthResult, Fail, Success, Canceled, Conflict, ClientNotFound, TokenNotReceived, StateTransitionError, HttpError,
           AccountChanged, UnsupportedPlatform)

// How a sign-in or a merge ended.
struct AuthorizeResult {
    AuthResult result = AuthResult::Fail;
    AuthAdapterId adapterId;
    std::vector<User::UserInfo> conflict;  // the accounts to choose from, as the backend listed them

    // Of a success that asked the backend.
    std::optional<User::TokenPair> token;
    std::optional<User::UserInfo> user;
};

enum class SessionAliveResult : int32_t {
    Alive,
    Terminated,  // the player went on elsewhere, or is not signed in
    HttpError,
    Canceled,
    WrongState,
};
ENUM_NAMES(SessionAliveResult, Alive, Terminated, HttpError, Canceled, WrongState)

enum class UnlinkResult : int32_t {
    Success,
    Canceled,
    HttpError,
    StateTransitionError,
    Unsupported,
    ClientNotFound,
    Fail,
    UserChanged,  // somebody else is signed in with the platform now
};
ENUM_NAMES(UnlinkResult, Success, Canceled, HttpError, StateTransitionError, Unsupported, ClientNotFound, Fail, UserChanged)

enum class DeleteAccountResult : int32_t { Fail, Success, Canceled, StateTransitionError, HttpError };
ENUM_NAMES(DeleteAccountResult, Fail, Success, Canceled, StateTransitionError, HttpError)

// Hears how everything ended that has to do with the player's account. Derive from it and override what you need.
class ILoginStatusListener {
public:
    virtual ~ILoginStatusListener() = default;

    virtual void OnInitialize(InitializeResult) {}
    virtual void OnLoggedIn(const AuthorizeResult&) {}
    virtual void OnAccountDelete(DeleteAccountResult) {}
    virtual void OnSocialAccountUnlinked(UnlinkResult, const AuthAdapterId&) {}
    virtual void OnMerge(const AuthorizeResult&) {}
    virtual void OnSessionTerminated() {}
};

}
