#pragma once

#include <functional>
#include <optional>

#include "Engine/Events/Signal.h"
#include "Engine/Tasks/TaskSource.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/SignIn/FacebookSdk.h"
#include "Platform/SignIn/PlayGamesPlatform.h"

namespace Velmora::Login {

// The player's id with a social network. Nullopt if the player did not sign in there.
using SocialLoginResult = std::optional<std::string>;

// Signs the player in with the SDK of a social network. This base class is used where there is no such SDK: every sign-in
// fails.
class SocialSdkAdapter {
public:
    virtual ~SocialSdkAdapter() = default;

    // The present SDKs never fire this signal.
    Engine::Signal<> OnSocialAccountUnlinked;

    virtual bool IsPlatformSupported() const { return false; }

    // The user who is signed in with the social network now. Does not ask the player.
    virtual Engine::Task<SocialLoginResult> QuickLogin(Engine::CancellationToken token);

    Engine::Task<SocialLoginResult> Login(Engine::CancellationToken token);

    virtual void Logout() {}

protected:
    virtual void AskPlayer(std::function<void(SocialLoginResult)> answer) { answer(std::nullopt); }

private:
    std::optional<Engine::TaskSource<SocialLoginResult>> m_question;
};

class GoogleSdkAdapter : public SocialSdkAdapter {
public:
    explicit GoogleSdkAdapter(Platform::PlayGamesPlatform& platform) : m_platform(platform) {}

    bool IsPlatformSupported() const override { return true; }
    Engine::Task<SocialLoginResult> QuickLogin(Engine::CancellationToken token) override;

private:
    void AskPlayer(std::function<void(SocialLoginResult)> answer) override;

    Platform::PlayGamesPlatform& m_platform;
};

class FacebookSdkAdapter : public SocialSdkAdapter {
public:
    FacebookSdkAdapter(std::vector<std::string> permissions, Platform::FacebookSdk& sdk, Logging::ILogger& logger)
        : m_permissions(std::move(permissions)), m_sdk(sdk), m_logger(logger) {}

    bool IsPlatformSupported() const override { return true; }
    Engine::Task<SocialLoginResult> QuickLogin(Engine::CancellationToken token) override;
    void Logout() override { m_sdk.LogOut(); }

private:
    void AskPlayer(std::function<void(SocialLoginResult)> answer) override;

    const std::vector<std::string> m_permissions;
    Platform::FacebookSdk& m_sdk;
    Logging::ILogger& m_logger;
};

}
