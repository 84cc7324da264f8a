#include "Modules/Login/SocialAuthAdapter.h"

namespace Velmora::Login {

RECORD_MEMBERS(SocialAdapterSettings, "Velmora.Login.SocialAdapterSettings", loginRoute, unlinkRoute, permissions)

SocialAuthAdapter::SocialAuthAdapter(AuthAdapterId id, std::string logTag, SocialAdapterSettings settings,
                                     SocialSdkAdapter& sdk, LoginRequestService& requests,
                                     Engine::Files::Preferences& preferences, Logging::ILogger& logger)
    : AuthAdapter(std::move(id), std::move(logTag), requests, preferences, logger), m_settings(std::move(settings)),
      m_sdk(sdk), m_unlinked(sdk.OnSocialAccountUnlinked.Subscribe([this] { NotifySocialAccountUnlinked(); })) {}

void SocialAuthAdapter::NotifySocialAccountUnlinked() {
    m_logger.Information("{0} Session expired. Notifying.", m_logTag);
    OnSocialAccountUnlinked.Fire(AdapterId());
}

Engine::Task<LoginAdapterState> SocialAuthAdapter::InitializeAsync(Engine::CancellationToken token) {
    LoadUserId();
    m_logger.Debug("{0} Initializing {1}. SavedUserId: {2}", m_logTag, AdapterId().Id(), UserId());
    if (AuthAdapterId::IsBlank(UserId()) || !m_sdk.IsPlatformSupported()) {
        m_logger.Debug("{0} No user is logged in with {1}", m_logTag, AdapterId().Id());
        SetState(LoginAdapterState::Unauthorized);
        co_return State();
    }
    const SocialLoginResult now = co_await m_sdk.QuickLogin(std::move(token));
    if (now && *now != UserId()) {
        m_logger.Error("{0} Quick login successful. User changed {1}. From {2} to: {3}", m_logTag, AdapterId().Id(),
                       UserId(), *now);
        SetState(LoginAdapterState::UserUnlinked);
        NotifySocialAccountUnlinked();
    } else {
        m_logger.Debug("{0} User is logged in with {1}. UserId: {2}", m_logTag, AdapterId().Id(), UserId());
        SetState(LoginAdapterState::Authenticated);
    }
    co_return State();
}

Engine::Task<AuthorizeResult> SocialAuthAdapter::SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                                             Engine::CancellationToken token) {
    if (!UserId().empty() && State() != LoginAdapterState::UserUnlinked) {
        co_return co_await SendAuthorizeRequest(UserId(), std::move(loginInfo), std::move(configuration), std::move(token));
    }
    try {
        const SocialLoginResult player = co_await m_sdk.Login(token);
        if (!player || AuthAdapterId::IsBlank(*player)) co_return SignedOut(AuthResult::Fail);
        m_logger.Debug("{0} User logged in with {1}. UserId: {2}", m_logTag, AdapterId().Id(), *player);
        AuthorizeResult result =
            co_await SendAuthorizeRequest(*player, std::move(loginInfo), std::move(configuration), token);
        if (result.result == AuthResult::Success) SetUserId(*player);
        co_return result;
    } catch (const Engine::Cancelled&) {
        m_logger.Error("{0} OperationCanceledException: {1}", m_logTag, "The sign-in was cancelled.");
        co_return SignedOut(AuthResult::Canceled);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception", m_logTag);
        co_return SignedOut(AuthResult::Fail);
    }
}

AuthorizeResult SocialAuthAdapter::SignedOut(AuthResult result) {
    SetState(LoginAdapterState::Unauthorized);
    return {.result = result, .adapterId = AdapterId()};
}

Engine::Task<AuthorizeResult> SocialAuthAdapter::SendAuthorizeRequest(std::string userId, LoginInfo loginInfo,
                                                                      RequestConfiguration configuration,
                                                                      Engine::CancellationToken token) {
    AuthorizeResult result = co_await m_requests.SignIn(AdapterId(), m_settings.loginRoute, std::move(userId),
                                                        std::move(loginInfo), std::move(configuration), std::move(token));
    SetState(result.result == AuthResult::Success ? LoginAdapterState::Authorized : LoginAdapterState::Authenticated);
    co_return result;
}

Engine::Task<UnlinkResult> SocialAuthAdapter::UnlinkAsync(RequestConfiguration configuration,
                                                          Engine::CancellationToken token) {
    try {
        const UnlinkResult result =
            co_await m_requests.Unlink(m_settings.unlinkRoute, std::move(configuration), std::move(token));
        if (result == UnlinkResult::Success) SignOut();
        co_return result;
    } catch (const Engine::Cancelled&) {
        m_logger.Error("{0} UnlinkAsync operation canceled", m_logTag);
        co_return UnlinkResult::Canceled;
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} UnlinkAsync exception", m_logTag);
        co_return UnlinkResult::Fail;
    }
}

void SocialAuthAdapter::SignOut() {
    m_sdk.Logout();
    AuthAdapter::SignOut();
}

}
