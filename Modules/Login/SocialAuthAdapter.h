#pragma once

#include "Modules/Login/AuthAdapter.h"
#include "Modules/Login/SocialSdkAdapter.h"

namespace Velmora::Login {

struct SocialAdapterSettings {
    std::string loginRoute;
    std::string unlinkRoute;
    std::vector<std::string> permissions;  // user data that the game asks to read; only used for Facebook
    RECORD(SocialAdapterSettings);
};

class SocialAuthAdapter : public AuthAdapter {
public:
    SocialAuthAdapter(AuthAdapterId id, std::string logTag, SocialAdapterSettings settings, SocialSdkAdapter& sdk,
                      LoginRequestService& requests, Engine::Files::Preferences& preferences, Logging::ILogger& logger);

    bool IsLoginSupported() const override { return m_sdk.IsPlatformSupported(); }
    Engine::Task<LoginAdapterState> InitializeAsync(Engine::CancellationToken token) override;
    Engine::Task<AuthorizeResult> SignInAsync(LoginInfo loginInfo, RequestConfiguration configuration,
                                              Engine::CancellationToken token) override;
    Engine::Task<UnlinkResult> UnlinkAsync(RequestConfiguration configuration, Engine::CancellationToken token) override;
    void SignOut() override;

private:
    Engine::Task<AuthorizeResult> SendAuthorizeRequest(std::string userId, LoginInfo loginInfo,
                                                       RequestConfiguration configuration, Engine::CancellationToken token);
    AuthorizeResult SignedOut(AuthResult result);
    void NotifySocialAccountUnlinked();

    const SocialAdapterSettings m_settings;
    SocialSdkAdapter& m_sdk;
    Engine::Subscription m_unlinked;
};

}
