#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/Login/ISocialSignIn.h"
#include "Modules/Login/LoginService.h"

namespace Game::Services::Login {

using Velmora::User::UserInfo;

// What the player sees while signing in with a social network.
class ILoginFlowUiService {
public:
    virtual ~ILoginFlowUiService() = default;
    virtual Engine::Task<> ShowReloginLoaderAsync() = 0;
    virtual Engine::Task<> CloseReloginLoaderAsync() = 0;
    // The progress has not reached the server. True to try again.
    virtual Engine::Task<bool> ShowLinkSyncRetryPopupAsync(Engine::CancellationToken token) = 0;
};

struct LoginFlowSettings {
    double watchdogRetryDelay = 5;  // seconds
    double linkSyncTimeout = 10;
};

// Signs the player in, hands the account over to the cloud save, and tries again every few seconds until both are done.
class LoginFlowService : public ISocialSignIn, Engine::ServiceUser {
public:
    explicit LoginFlowService(Engine::Container& services, LoginFlowSettings settings = {});

    // At the start. Ends after the first attempt.
    Engine::Task<> ExecuteStartupLoginFlowAsync(Engine::CancellationToken token);

    std::vector<AuthAdapterId> Ways() const override;
    std::optional<AuthAdapterId> SignedInWith() const override;
    Engine::Task<> SignInWithSocialAsync(AuthAdapterId adapterId, Engine::CancellationToken token) override;

private:
    using AuthorizeResult = Velmora::Login::AuthorizeResult;

    Velmora::Login::LoginInfo GetLoginInfo();
    Engine::Task<> ExecuteDefaultFlowAsync(Engine::CancellationToken token);
    Engine::Task<> ProcessAsync(AuthorizeResult result, Engine::CancellationToken token);
    void HandOver(UserInfo account, bool shouldResolveAccount, Engine::CancellationToken token);
    Engine::Task<> ProcessAccountsConflictAsync(std::vector<UserInfo> accounts, Engine::CancellationToken token);
    Engine::Task<bool> MergeChosenAccountAsync(UserInfo chosen, std::vector<UserInfo> accounts,
                                               Engine::CancellationToken token);
    Engine::Task<> RunWatchdog(Engine::CancellationToken token);
    Engine::Task<bool> SyncProgressBeforeLinkAsync(Engine::CancellationToken token);
    Engine::Task<bool> PushProgressWithinTimeoutAsync(Engine::CancellationToken token);

    LoginFlowSettings m_settings;
    Velmora::Login::LoginService& m_login = Get();
    CloudSave::ICloudSaveClient& m_cloudSave = Get();
    Velmora::Logging::IGameLogger& m_logger = Get();
    std::optional<Velmora::Login::LoginInfo> m_loginInfo;
    bool m_multipleSessionReported = false;
    Engine::Subscription m_authenticationInvalid;
    Engine::ServiceTasks m_work;
};

}
