#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Login/LoginRequestService.h"

namespace Velmora::Login {

enum class LoginAdapterState : int32_t {
    None,           // not initialised yet
    Authorized,     // signed in with this adapter, or the player's account is linked with its social network
    Authenticated,  // the player's id is known, but the player is not signed in to the backend yet
    Unauthorized,
    UserUnlinked,  // the social network now reports another user than the saved one
};
ENUM_NAMES(LoginAdapterState, None, Authorized, Authenticated, Unauthorized, UserUnlinked)

// A way of signing in to the backend, such as a social network.
class AuthAdapter {
public:
    AuthAdapter(AuthAdapterId id, std::string logTag, LoginRequestService& requests, Engine::Files::Preferences& preferences,
                Logging::ILogger& logger);
    AuthAdapter(const AuthAdapter&) = delete;
    virtual ~AuthAdapter() = default;

    // Fires when the social network reports another user than before. UnlinkAsync does not fire it.
    Engine::Signal<const AuthAdapterId&> OnSocialAccountUnlinked;

    const AuthAdapterId& AdapterId() const { return m_id; }
    LoginAdapterState State() const { return m_state; }
    virtual bool IsLoginSupported() const { return true; }

    // Checks whether the player has signed in this way before.
    virtual Engine::Task<LoginAdapterState> InitializeAsync(Engine::CancellationToken token);
    virtual Engine::Task<AuthorizeResult> SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                                      Engine::CancellationToken token) = 0;
    virtual Engine::Task<UnlinkResult> UnlinkAsync(RequestConfiguration configuration, Engine::CancellationToken token) = 0;

    // Called when the backend reports that the player's account is linked with this social id.
    void SignInBy(const std::string& socialId);
    virtual void SignOut();

protected:
    // The id with which the player has signed in, or empty.
    const std::string& UserId() const { return m_userId; }
    void SetUserId(std::string userId);
    void LoadUserId();

    void SetState(LoginAdapterState state) { m_state = state; }

    LoginRequestService& m_requests;
    Logging::ILogger& m_logger;
    const std::string m_logTag;

private:
    std::string UserIdKey() const { return "login/" + m_id.Id() + "_user_id"; }

    const AuthAdapterId m_id;
    Engine::Files::Preferences& m_preferences;
    LoginAdapterState m_state = LoginAdapterState::None;
    std::string m_userId;
};

// Signs in with the device alone.
class AnonymousLoginAdapter : public AuthAdapter {
public:
    AnonymousLoginAdapter(LoginRequestService& requests, Engine::Files::Preferences& preferences, Logging::ILogger& logger)
        : AuthAdapter(AnonymousAdapterId, "[AnonymousLoginAdapter]", requests, preferences, logger) {}

    Engine::Task<AuthorizeResult> SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                              Engine::CancellationToken token) override;
    Engine::Task<UnlinkResult> UnlinkAsync(RequestConfiguration configuration, Engine::CancellationToken token) override;
};

}
