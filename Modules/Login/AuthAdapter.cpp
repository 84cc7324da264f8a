#include "Modules/Login/AuthAdapter.h"

namespace Velmora::Login {

AuthAdapter::AuthAdapter(AuthAdapterId id, std::string logTag, LoginRequestService& requests,
                         Engine::Files::Preferences& preferences, Logging::ILogger& logger)
    : m_requests(requests), m_logger(logger), m_logTag(std::move(logTag)), m_id(std::move(id)), m_preferences(preferences) {}

Engine::Task<LoginAdapterState> AuthAdapter::InitializeAsync(Engine::CancellationToken) {
    LoadUserId();
    SetState(m_userId.empty() ? LoginAdapterState::Unauthorized : LoginAdapterState::Authenticated);
    co_return m_state;
}

void AuthAdapter::SignInBy(const std::string& socialId) {
    SetUserId(socialId);
    SetState(LoginAdapterState::Authorized);
}

void AuthAdapter::SignOut() {
    m_userId.clear();
    m_preferences.Delete(UserIdKey());
    m_preferences.Save();
    SetState(LoginAdapterState::Unauthorized);
}

void AuthAdapter::SetUserId(std::string userId) {
    m_userId = std::move(userId);
    m_preferences.SetText(UserIdKey(), m_userId);
    m_preferences.Save();
}

void AuthAdapter::LoadUserId() { m_userId = m_preferences.GetText(UserIdKey()); }

Engine::Task<AuthorizeResult> AnonymousLoginAdapter::SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                                                 Engine::CancellationToken token) {
    AuthorizeResult result = co_await m_requests.SignIn(AdapterId(), m_requests.Settings().route, {}, std::move(loginInfo),
                                                        std::move(configuration), std::move(token));
    if (result.result == AuthResult::Success) {
        SetState(LoginAdapterState::Authorized);
        SetUserId(std::to_string(result.user->userId));
    }
    co_return result;
}

Engine::Task<UnlinkResult> AnonymousLoginAdapter::UnlinkAsync(RequestConfiguration, Engine::CancellationToken) {
    co_return UnlinkResult::Unsupported;
}

}
