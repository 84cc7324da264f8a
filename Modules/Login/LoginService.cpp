#include "Modules/Login/LoginService.h"

#include <algorithm>

#include "Engine/Tasks/Together.h"

namespace Velmora::Login {

LoginService::LoginService(std::vector<AuthAdapter*> adapters, LoginRequestService& requests, User::UserService& user,
                           ILoginStatusListener& listener, const Engine::ErrorReporter& errors, Logging::ILogger& logger)
    : m_adapters(std::move(adapters)), m_requests(requests), m_user(user), m_listener(listener), m_logger(logger),
      m_merge(errors), m_sessionCheck(errors) {}

template <class... Parameters, class... Arguments>
void LoginService::Notify(void (ILoginStatusListener::*event)(Parameters...), const Arguments&... arguments) {
    try {
        (m_listener.*event)(arguments...);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred while notifying listener.", Tag);
    }
}

AuthAdapter* LoginService::Find(const AuthAdapterId& adapterId) const {
    const auto found = std::ranges::find(m_adapters, adapterId, &AuthAdapter::AdapterId);
    if (found != m_adapters.end()) return *found;
    m_logger.Error("{0} Adapter not found for id: {1}", Tag, adapterId.Id());
    return nullptr;
}

bool LoginService::IsLoginSupportedBy(const AuthAdapterId& adapterId) const {
    const AuthAdapter* adapter = Find(adapterId);
    return adapter && adapter->IsLoginSupported();
}

LoginAdapterState LoginService::StatusBy(const AuthAdapterId& adapterId) const {
    if (m_state == LoginState::NotInitialized || m_state == LoginState::Initializing) {
        m_logger.Warning("{0} Service is not in a state to provide adapter status. Current state: {1}.", Tag, m_state);
        return LoginAdapterState::None;
    }
    const AuthAdapter* adapter = Find(adapterId);
    return adapter ? adapter->State() : LoginAdapterState::None;
}

Engine::Task<InitializeResult> LoginService::InitializeAsync(Engine::CancellationToken token) {
    auto result = InitializeResult::AlreadyInitialized;
    if (m_state == LoginState::NotInitialized) {
        TemporaryState initializing(*this, LoginState::Initializing, LoginState::NotInitialized);
        std::vector<Engine::Task<>> tasks;
        for (AuthAdapter* adapter : m_adapters) tasks.push_back(InitializeAdapter(*adapter, token));
        auto all = Engine::AllOf(std::move(tasks));
        if (co_await all.Settled() == Engine::TaskStatus::Succeeded) {
            m_logger.Debug("{0} Adapters initialized..", Tag);
            result = InitializeResult::Success;
            initializing.End(LoginState::Initialized);
        } else {
            m_logger.Warning("{0} Initialization of adapter was canceled.", Tag);
            result = InitializeResult::Canceled;
        }
    } else {
        m_logger.Warning("{0} Service is initializing or initialized. Current state: {1}.", Tag, m_state);
    }
    Notify(&ILoginStatusListener::OnInitialize, result);
    co_return result;
}

Engine::Task<> LoginService::InitializeAdapter(AuthAdapter& adapter, Engine::CancellationToken token) {
    if (adapter.State() != LoginAdapterState::None) {
        m_logger.Warning("{0} Adapter {1} is already initialized with status {2}. Skipping initialization.", Tag,
                         adapter.AdapterId().Id(), adapter.State());
        co_return;
    }
    auto subscription =
        adapter.OnSocialAccountUnlinked.Subscribe([this](const AuthAdapterId& id) { OnSocialAccountUnlinked(id); });
    m_logger.Debug("{0} Initializing adapter: {1}..", Tag, adapter.AdapterId().Id());
    try {
        const LoginAdapterState state = co_await adapter.InitializeAsync(std::move(token));
        if (state != LoginAdapterState::Authenticated && state != LoginAdapterState::Unauthorized) {
            m_logger.Error("{0} Adapter {1} failed to initialize. Status: {2}.", Tag, adapter.AdapterId().Id(), state);
        }
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred while initializing adapter: {1}", Tag, adapter.AdapterId().Id());
    }
    m_subscriptions.push_back(std::move(subscription));
}

bool LoginService::CanSignIn() const {
    if (m_state == LoginState::Initialized || m_state == LoginState::SessionTerminated) return true;
    m_logger.Warning("{0} Service status should be Initialized. Current state: {1}.", Tag, m_state);
    return false;
}

Engine::Task<AuthorizeResult> LoginService::SignInAsync(AuthAdapterId adapterId, LoginInfo loginInfo,
                                                        RequestConfiguration configuration,
                                                        Engine::CancellationToken token) {
    if (!CanSignIn()) co_return {.result = AuthResult::StateTransitionError};
    AuthAdapter* adapter = Find(adapterId);
    if (!adapter) co_return {.result = AuthResult::ClientNotFound};
    if (adapter->State() == LoginAdapterState::Authorized && m_state != LoginState::SessionTerminated) {
        m_logger.Warning("{0} Adapter {1} is already authorized. Status: {2}.", Tag, adapterId.Id(), adapter->State());
        co_return {.result = AuthResult::Success, .adapterId = adapterId};
    }
    if (!adapter->IsLoginSupported()) {
        m_logger.Error("{0} Login is not supported for adapter {1}.", Tag, adapterId.Id());
        co_return {.result = AuthResult::UnsupportedPlatform, .adapterId = adapterId};
    }
    co_return co_await SignInWith(*adapter, std::move(loginInfo), std::move(configuration), std::move(token));
}

Engine::Task<AuthorizeResult> LoginService::SignInAutomaticallyAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                                                     Engine::CancellationToken token) {
    if (!CanSignIn()) co_return {.result = AuthResult::StateTransitionError};
    AuthAdapter* adapter = FindAdapterForStart();
    if (!adapter) {
        m_state = LoginState::Initialized;
        const AuthorizeResult result{.result = AuthResult::ClientNotFound};
        Notify(&ILoginStatusListener::OnLoggedIn, result);
        co_return result;
    }
    co_return co_await SignInWith(*adapter, std::move(loginInfo), std::move(configuration), std::move(token));
}

AuthAdapter* LoginService::FindAdapterForStart() const {
    AuthAdapter* device = Find(AnonymousAdapterId);
    if (!device || device->State() == LoginAdapterState::Authenticated) return device;
    const auto social = std::ranges::find_if(m_adapters, [&](const AuthAdapter* adapter) {
        return adapter != device && adapter->State() == LoginAdapterState::Authenticated && adapter->IsLoginSupported();
    });
    return social == m_adapters.end() ? device : *social;
}

Engine::Task<AuthorizeResult> LoginService::SignInWith(AuthAdapter& adapter, LoginInfo loginInfo,
                                                       RequestConfiguration configuration, Engine::CancellationToken token) {
    TemporaryState authenticating(*this, LoginState::Authenticating, LoginState::Initialized);
    AuthorizeResult result;
    try {
        result = co_await adapter.SignInAsync(std::move(loginInfo), std::move(configuration), std::move(token));
        Authorize(result);
    } catch (const Engine::Cancelled&) {
        m_logger.Warning("{0} Login operation was canceled. Adapter: {1}", Tag, adapter.AdapterId().Id());
        result = {.result = AuthResult::Canceled};
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred during login. Adapter: {1}", Tag, adapter.AdapterId().Id());
        result = {.result = AuthResult::Fail};
    }
    authenticating.End(result.result == AuthResult::Conflict ? LoginState::ResolvingConflict : LoginState::Initialized);
    Notify(&ILoginStatusListener::OnLoggedIn, result);
    co_return result;
}

void LoginService::Authorize(const AuthorizeResult& result) {
    const std::string& adapter = result.adapterId.Id();
    if (result.result == AuthResult::Success) {
        m_user.UpdateToken(result.token);
        m_user.UpdateAccount(result.user);
        ApplyLinkedAccounts(*result.user);
        m_logger.Information("{0} Login successful. Adapter: {1}", Tag, adapter);
        m_isSignedIn = true;
    } else if (result.result == AuthResult::Conflict) {
        m_logger.Warning("{0} Conflict detected during login. Adapter: {1}, User count: {2}.", Tag, adapter,
                         result.conflict.size());
    } else {
        m_logger.Error("{0} Login failed. Adapter: {1}, Status: {2}", Tag, adapter, result.result);
    }
}

void LoginService::ApplyLinkedAccounts(const User::UserInfo& account) {
    for (const User::SocialNetwork& network : account.socialNetworks) {
        const auto adapter =
            std::ranges::find(m_adapters, network.social, [](const AuthAdapter* each) { return each->AdapterId().Id(); });
        if (adapter == m_adapters.end()) {
            m_logger.Warning("{0} Adapter logged in but not found. id {1}.", Tag, network.social);
        } else if (!network.id.empty()) {
            if ((*adapter)->State() != LoginAdapterState::Authorized) {
                m_logger.Debug("{0} Signing in to social {1}", Tag, network.social);
                (*adapter)->SignInBy(network.id);
            }
        } else if ((*adapter)->State() != LoginAdapterState::Unauthorized) {
            m_logger.Debug(
                "{0} Adapter {1} is linked to the account but social network id is empty. Signing out from adapter.", Tag,
                network.social);
            (*adapter)->SignOut();
        }
    }
}

void LoginService::OnSocialAccountUnlinked(const AuthAdapterId& adapterId) {
    m_isSignedIn = std::ranges::find(m_adapters, LoginAdapterState::Authorized, &AuthAdapter::State) != m_adapters.end();
    Notify(&ILoginStatusListener::OnSocialAccountUnlinked, UnlinkResult::UserChanged, adapterId);
}

Engine::Task<AuthorizeResult> LoginService::MergeAsync(std::optional<User::UserInfo> main,
                                                       std::optional<User::UserInfo> second,
                                                       RequestConfiguration configuration, Engine::CancellationToken token) {
    AuthorizeResult refused;
    if (m_state != LoginState::ResolvingConflict) {
        m_logger.Warning("{0} Service status should be ResolvingConflict. Current state: {1}.", Tag, m_state);
        refused.result = AuthResult::StateTransitionError;
    } else if (!main || !second || main->userId == 0 || second->userId == 0 || main->userId == second->userId) {
        const auto idOf = [](const auto& user) { return user ? std::to_string(user->userId) : "null"; };
        m_logger.Error("{0} Invalid user info provided for merging. Main: {1}, Second: {2}.", Tag, idOf(main), idOf(second));
        refused.result = AuthResult::Fail;
    } else {
        try {
            co_return co_await m_merge.StartOrJoin(
                {}, [&] { return Merge(main->userId, second->userId, configuration); }, token);
        } catch (const Engine::Cancelled&) {
            co_return {.result = AuthResult::Canceled};
        }
    }
    Notify(&ILoginStatusListener::OnMerge, refused);
    co_return refused;
}

Engine::Task<AuthorizeResult> LoginService::Merge(int32_t mainUserId, int32_t secondUserId,
                                                  RequestConfiguration configuration) {
    AuthorizeResult result;
    try {
        result = co_await m_requests.Merge(mainUserId, secondUserId, std::move(configuration));
        Authorize(result);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred during user merge.", Tag);
        result = {.result = AuthResult::Fail};
    }
    if (result.result == AuthResult::Success) {
        m_state = LoginState::Initialized;
        m_logger.Information("{0} User merge successful. Main UserId: {1}, Second UserId: {2}.", Tag, mainUserId,
                             secondUserId);
    } else {
        m_logger.Error("{0} User merge failed. Main UserId: {1}, Second UserId: {2}, Status: {3}.", Tag, mainUserId,
                       secondUserId, result.result);
    }
    Notify(&ILoginStatusListener::OnMerge, result);
    co_return result;
}

bool LoginService::CancelConflict() {
    if (m_state != LoginState::ResolvingConflict || !m_isSignedIn) return false;
    m_state = LoginState::Initialized;
    return true;
}

Engine::Task<SessionAliveResult> LoginService::IsSessionAlive(RequestConfiguration configuration,
                                                              Engine::CancellationToken token) {
    if (m_state != LoginState::Initialized) {
        m_logger.Warning("{0} Service status should be Initialized to check session. Current state: {1}.", Tag, m_state);
        co_return SessionAliveResult::WrongState;
    }
    if (!m_isSignedIn) {
        m_logger.Information("{0} No authorized adapters found. Session is not alive.", Tag);
        co_return SessionAliveResult::Terminated;
    }
    try {
        co_return co_await m_sessionCheck.StartOrJoin(
            {}, [&] { return m_requests.CheckSessionAlive(configuration); }, token);
    } catch (const Engine::Cancelled&) {
        co_return SessionAliveResult::Canceled;
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred while checking session alive.", Tag);
        co_return SessionAliveResult::HttpError;
    }
}

Engine::Task<UnlinkResult> LoginService::UnlinkAsync(AuthAdapterId adapterId, RequestConfiguration configuration,
                                                     Engine::CancellationToken token) {
    if (!m_isSignedIn) {
        m_logger.Error("{0} Unlink failed, user not logged in", Tag);
        co_return UnlinkResult::Fail;
    }
    if (m_state != LoginState::Initialized && m_state != LoginState::ResolvingConflict) {
        m_logger.Error("{0} Service status should be Initialized. Current state: {1}.", Tag, m_state);
        co_return UnlinkResult::StateTransitionError;
    }
    AuthAdapter* adapter = Find(adapterId);
    if (!adapter) co_return UnlinkResult::ClientNotFound;
    if (adapter->State() == LoginAdapterState::None || adapter->State() == LoginAdapterState::Unauthorized) {
        m_logger.Error("{0} Adapter {1} is not authorized. {2}", Tag, adapterId.Id(), adapter->State());
        co_return UnlinkResult::Fail;
    }
    TemporaryState unlinking(*this, LoginState::Unlinking, LoginState::Initialized);
    const UnlinkResult result = co_await adapter->UnlinkAsync(std::move(configuration), std::move(token));
    unlinking.End(LoginState::Initialized);
    Notify(&ILoginStatusListener::OnSocialAccountUnlinked, result, adapterId);
    co_return result;
}

Engine::Task<DeleteAccountResult> LoginService::DeleteAccountAsync(RequestConfiguration configuration) {
    if (m_state != LoginState::Initialized && m_state != LoginState::ResolvingConflict) {
        m_logger.Error("{0} Service status should be Initialized to delete account. Current state: {1}.", Tag, m_state);
        co_return DeleteAccountResult::StateTransitionError;
    }
    if (!m_isSignedIn) {
        m_logger.Error("{0} Fail to delete account, no authorized adapters found.", Tag);
        co_return DeleteAccountResult::Fail;
    }
    const TemporaryState deleting(*this, LoginState::Deleting, LoginState::Initialized);
    DeleteAccountResult result = DeleteAccountResult::Fail;
    try {
        result = co_await m_requests.DeleteUser(std::move(configuration));
        if (result == DeleteAccountResult::Success) {
            SignOut();
        } else {
            m_logger.Error("{0} Account deletion failed during GDPR data cleanup. Status: {1}", Tag, result);
        }
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred during account deletion.", Tag);
        result = DeleteAccountResult::Fail;
    }
    Notify(&ILoginStatusListener::OnAccountDelete, result);
    co_return result;
}

void LoginService::SignOut() {
    m_user.UpdateToken({});
    m_user.UpdateAccount({});
    for (AuthAdapter* adapter : m_adapters) adapter->SignOut();
    m_isSignedIn = false;
}

void LoginService::TerminateSession() {
    if (m_state != LoginState::Initialized) return;
    m_logger.Information("{0} Session terminated by user action.", Tag);
    m_user.UpdateToken({});
    m_user.UpdateAccount({});
    m_isSignedIn = false;
    m_state = LoginState::SessionTerminated;
    Notify(&ILoginStatusListener::OnSessionTerminated);
}

}
