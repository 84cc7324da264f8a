#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Files/Preferences.h"
#include "Modules/Login/LoginRequestService.h"

namespace Velmora::Login {

enum class LoginAdapterState : int32_t {
    None,           // not initialised yet
    Authorized,     // the player's account is signed in to, or linked with, this way
    Authenticated,  // the player is known here from an earlier time, but not signed in yet
    Unauthorized,
    UserUnlinked,  // the platform has another player now than the one who is known here
};
ENUM_NAMES(LoginAdapterState, None, Authorized, Authenticated, Unauthorized, UserUnlinked)

// A way of signing in to the backend. It remembers across restarts as whom the player did.
class AuthAdapter {
public:
    AuthAdapter(AuthAdapterId id, std::string logTag, LoginRequestService& requests, Engine::Files::Preferences& preferences,
                Logging::ILogger& logger);
    AuthAdapter(const AuthAdapter&) = delete;
    virtual ~AuthAdapter() = default;

    // The account that was linked this way is the player's no longer.
    Engine::Signal<const AuthAdapterId&> OnSocialAccountUnlinked;

    const AuthAdapterId& AdapterId() const { return m_id; }
    LoginAdapterState State() const { return m_state; }
    virtual bool IsLoginSupported() const { return true; }

    // Finds out whether the player is known here.
    virtual Engine::Task<LoginAdapterState> InitializeAsync(Engine::CancellationToken token);
    virtual Engine::Task<AuthorizeResult> SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                                      Engine::CancellationToken token) = 0;
    virtual Engine::Task<UnlinkResult> UnlinkAsync(RequestConfiguration configuration, Engine::CancellationToken token) = 0;

    // The backend says that the player's account is linked with this id here.
    void SignInBy(const std::string& socialId);
    // Forgets the player.
    virtual void SignOut();

protected:
    // As whom the player signed in, or empty.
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

// The device itself: the player needs no account anywhere.
class AnonymousLoginAdapter : public AuthAdapter {
public:
    AnonymousLoginAdapter(LoginRequestService& requests, Engine::Files::Preferences& preferences, Logging::ILogger& logger)
        : AuthAdapter(AnonymousAdapterId, "[AnonymousLoginAdapter]", requests, preferences, logger) {}

    Engine::Task<AuthorizeResult> SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                              Engine::CancellationToken token) override;
    Engine::Task<UnlinkResult> UnlinkAsync(RequestConfiguration configuration, Engine::CancellationToken token) override;
};

}
