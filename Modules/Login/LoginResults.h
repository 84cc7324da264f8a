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
    Conflict,        // the sign-in matches several accounts
    ClientNotFound,  // there is no adapter with this id
    TokenNotReceived,
    StateTransitionError,
    HttpError,
    AccountChanged,  // not in use
    UnsupportedPlatform,
};
ENUM_NAMES(AuthResult, Fail, Success, Canceled, Conflict, ClientNotFound, TokenNotReceived, StateTransitionError, HttpError,
           AccountChanged, UnsupportedPlatform)

struct AuthorizeResult {
    AuthResult result = AuthResult::Fail;
    AuthAdapterId adapterId;
    std::vector<User::UserInfo> conflict;  // the accounts to choose from

    // Both are set on success, except if the player was signed in already.
    std::optional<User::TokenPair> token;
    std::optional<User::UserInfo> user;
};

enum class SessionAliveResult : int32_t {
    Alive,
    Terminated,  // the player has signed in on another device, or is not signed in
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
    UserChanged,  // the social network now reports another user
};
ENUM_NAMES(UnlinkResult, Success, Canceled, HttpError, StateTransitionError, Unsupported, ClientNotFound, Fail, UserChanged)

enum class DeleteAccountResult : int32_t { Fail, Success, Canceled, StateTransitionError, HttpError };
ENUM_NAMES(DeleteAccountResult, Fail, Success, Canceled, StateTransitionError, HttpError)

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
