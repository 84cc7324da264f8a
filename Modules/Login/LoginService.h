#pragma once

#include <memory>
#include <vector>

#include "Engine/Tasks/SharedTasks.h"
#include "Modules/Login/AuthAdapter.h"

namespace Velmora::Login {

enum class LoginState : int32_t {
    NotInitialized,
    Initializing,
    Initialized,
    Authenticating,
    ResolvingConflict,  // the last sign-in led to two accounts, and nobody can sign in until that is settled
    SignOut,            // not in use
    Deleting,
    Unlinking,
    SessionTerminated,
};
ENUM_NAMES(LoginState, NotInitialized, Initializing, Initialized, Authenticating, ResolvingConflict, SignOut, Deleting,
           Unlinking, SessionTerminated)

// The player's account with the maker's backend: signing in by itself at the start or in a way that the player chooses,
// and what can be done with the account then. What cannot be done at the moment is refused, and changes nothing.
class LoginService {
public:
    // The order of the adapters is the one in which an account of a social network is tried at the start.
    LoginService(std::vector<AuthAdapter*> adapters, LoginRequestService& requests, User::UserService& user,
                 ILoginStatusListener& listener, const Engine::ErrorReporter& errors, Logging::ILogger& logger);

    LoginState CurrentState() const { return m_state; }
    bool IsSignedIn() const { return m_isSignedIn; }
    bool IsLoginSupportedBy(const AuthAdapterId& adapterId) const;
    LoginAdapterState StatusBy(const AuthAdapterId& adapterId) const;

    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token = {});

    // As the player did last time, or else with the device alone.
    Engine::Task<AuthorizeResult> SignInAutomaticallyAsync(LoginInfo loginInfo, RequestConfiguration configuration = {},
                                                           Engine::CancellationToken token = {});
    Engine::Task<AuthorizeResult> SignInAsync(AuthAdapterId adapterId, LoginInfo loginInfo,
                                              RequestConfiguration configuration = {}, Engine::CancellationToken token = {});

    // Ends a conflict: the main account stays, and the other one becomes part of it. `token` ends this caller's wait only,
    // since the backend may have merged them already.
    Engine::Task<AuthorizeResult> MergeAsync(std::optional<User::UserInfo> main, std::optional<User::UserInfo> second,
                                             RequestConfiguration configuration = {}, Engine::CancellationToken token = {});

    // Ends a conflict without a merge: whoever was signed in before goes on so, and may sign in again. False if nobody was.
    bool LeaveConflict();

    // Asks the backend whether the player still plays here.
    Engine::Task<SessionAliveResult> IsSessionAlive(RequestConfiguration configuration = {},
                                                    Engine::CancellationToken token = {});
    Engine::Task<UnlinkResult> UnlinkAsync(AuthAdapterId adapterId, RequestConfiguration configuration = {},
                                           Engine::CancellationToken token = {});
    Engine::Task<DeleteAccountResult> DeleteAccountAsync(RequestConfiguration configuration = {});

    // Forgets the account here; the backend hears nothing of it.
    void TerminateSession();

private:
    // A state that holds while something is done, and never longer, however that ends.
    class Passing {
    public:
        Passing(LoginService& service, LoginState during, LoginState after) : m_service(service), m_after(after) {
            service.m_state = during;
        }
        Passing(const Passing&) = delete;
        ~Passing() { End(m_after); }
        void End(LoginState after) {
            if (!std::exchange(m_hasEnded, true)) m_service.m_state = after;
        }

    private:
        LoginService& m_service;
        LoginState m_after;
        bool m_hasEnded = false;
    };

    AuthAdapter* Find(const AuthAdapterId& adapterId) const;
    bool CanSignIn() const;
    AuthAdapter* FirstChoice() const;
    Engine::Task<> InitializeAdapter(AuthAdapter& adapter, Engine::CancellationToken token);
    Engine::Task<AuthorizeResult> SignInWith(AuthAdapter& adapter, LoginInfo loginInfo, RequestConfiguration configuration,
                                             Engine::CancellationToken token);
    Engine::Task<AuthorizeResult> Merge(int32_t mainUserId, int32_t secondUserId, RequestConfiguration configuration);
    void Authorize(const AuthorizeResult& result);
    void FollowAccount(const User::UserInfo& account);
    void OnSocialAccountUnlinked(const AuthAdapterId& adapterId);
    void SignOut();

    // Tells the listener something. What goes wrong there is no business of whoever signs in.
    template <class... Parameters, class... Arguments>
    void Notify(void (ILoginStatusListener::*event)(Parameters...), const Arguments&... arguments);

    const std::vector<AuthAdapter*> m_adapters;
    LoginRequestService& m_requests;
    User::UserService& m_user;
    ILoginStatusListener& m_listener;
    Logging::ILogger& m_logger;

    LoginState m_state = LoginState::NotInitialized;
    bool m_isSignedIn = false;
    std::vector<Engine::Subscription> m_subscriptions;
    Engine::SharedTasks<std::monostate, AuthorizeResult> m_merge;
    Engine::SharedTasks<std::monostate, SessionAliveResult> m_sessionCheck;
};

}
