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
    ResolvingConflict,  // the last sign-in matched several accounts; the conflict has to end before the next sign-in
    SignOut,            // not in use
    Deleting,
    Unlinking,
    SessionTerminated,
};
ENUM_NAMES(LoginState, NotInitialized, Initializing, Initialized, Authenticating, ResolvingConflict, SignOut, Deleting,
           Unlinking, SessionTerminated)

// Signs the player in to the game's backend, and merges, unlinks and deletes accounts. The game uses this class only to
// sign in and to merge accounts. To delete an account, use ConsentCleanerService.
class LoginService {
public:
    // If SignInAutomaticallyAsync can choose between several social networks, it takes the first one in `adapters`.
    LoginService(std::vector<AuthAdapter*> adapters, LoginRequestService& requests, User::UserService& user,
                 ILoginStatusListener& listener, const Engine::ErrorReporter& errors, Logging::ILogger& logger);

    LoginState CurrentState() const { return m_state; }
    bool IsSignedIn() const { return m_isSignedIn; }
    bool IsLoginSupportedBy(const AuthAdapterId& adapterId) const;
    LoginAdapterState StatusBy(const AuthAdapterId& adapterId) const;

    Engine::Task<InitializeResult> InitializeAsync(Engine::CancellationToken token = {});

    // Signs in without asking the player: with the device alone, or with a social network if the player has only used
    // such networks before.
    Engine::Task<AuthorizeResult> SignInAutomaticallyAsync(LoginInfo loginInfo, RequestConfiguration configuration = {},
                                                           Engine::CancellationToken token = {});
    Engine::Task<AuthorizeResult> SignInAsync(AuthAdapterId adapterId, LoginInfo loginInfo,
                                              RequestConfiguration configuration = {}, Engine::CancellationToken token = {});

    // Ends a conflict by merging the second account into the main one. `token` only cancels the wait of this caller,
    // because the backend may have merged the accounts already.
    Engine::Task<AuthorizeResult> MergeAsync(std::optional<User::UserInfo> main, std::optional<User::UserInfo> second,
                                             RequestConfiguration configuration = {}, Engine::CancellationToken token = {});

    // Ends a conflict without a merge. The player stays signed in as before. Does nothing and returns false if there is
    // no conflict, or if the player was not signed in before it.
    bool CancelConflict();

    Engine::Task<SessionAliveResult> IsSessionAlive(RequestConfiguration configuration = {},
                                                    Engine::CancellationToken token = {});
    Engine::Task<UnlinkResult> UnlinkAsync(AuthAdapterId adapterId, RequestConfiguration configuration = {},
                                           Engine::CancellationToken token = {});
    Engine::Task<DeleteAccountResult> DeleteAccountAsync(RequestConfiguration configuration = {});

    // Ends the session on this device without a request to the backend.
    void TerminateSession();

private:
    static constexpr const char* Tag = "[LoginService]";

    class TemporaryState {
    public:
        TemporaryState(LoginService& service, LoginState during, LoginState after) : m_service(service), m_after(after) {
            service.m_state = during;
        }
        TemporaryState(const TemporaryState&) = delete;
        ~TemporaryState() { End(m_after); }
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
    AuthAdapter* FindAdapterForStart() const;
    Engine::Task<> InitializeAdapter(AuthAdapter& adapter, Engine::CancellationToken token);
    Engine::Task<AuthorizeResult> SignInWith(AuthAdapter& adapter, LoginInfo loginInfo, RequestConfiguration configuration,
                                             Engine::CancellationToken token);
    Engine::Task<AuthorizeResult> Merge(int32_t mainUserId, int32_t secondUserId, RequestConfiguration configuration);
    void Authorize(const AuthorizeResult& result);
    void ApplyLinkedAccounts(const User::UserInfo& account);
    void OnSocialAccountUnlinked(const AuthAdapterId& adapterId);
    void SignOut();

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
