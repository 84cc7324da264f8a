#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Player/Login/ISocialSignIn.h"
#include "Modules/Login/LoginService.h"

namespace Game::Services::Login {

using Velmora::User::UserInfo;

class ILoginFlowUiService {
public:
    virtual ~ILoginFlowUiService() = default;
    virtual Engine::Task<> ShowReloginLoaderAsync() = 0;
    virtual Engine::Task<> CloseReloginLoaderAsync() = 0;
    // Tells the player that the progress could not be uploaded. Returns true if the player wants to retry.
    virtual Engine::Task<bool> ShowLinkSyncRetryPopupAsync(Engine::CancellationToken token) = 0;
    virtual Engine::Task<> ShowSignInFailedAsync() = 0;
};

struct LoginFlowSettings {
    double watchdogRetryDelay = 5;  // seconds
    double linkSyncTimeout = 10;    // seconds
};

// Signs the player in and passes the account on to the cloud save.
class LoginFlowService : public ISocialSignIn, Engine::ServiceUser {
public:
    explicit LoginFlowService(Engine::Container& services, LoginFlowSettings settings = {});

    // Ends after the first attempt; retries run in the background.
    Engine::Task<> ExecuteStartupLoginFlowAsync(Engine::CancellationToken token);

    std::vector<AuthAdapterId> GetSignInMethods() const override;
    std::optional<AuthAdapterId> SignedInWith() const override;
    Engine::Task<> SignInWithSocialAsync(AuthAdapterId adapterId, Engine::CancellationToken token) override;

private:
    using AuthorizeResult = Velmora::Login::AuthorizeResult;

    Velmora::Login::LoginInfo GetLoginInfo();
    // Signs the player in automatically.
    Engine::Task<> ExecuteDefaultFlowAsync(Engine::CancellationToken token);
    Engine::Task<> ProcessAsync(AuthorizeResult result, Engine::CancellationToken token);
    void ResolveCloudSave(UserInfo account, bool shouldResolveAccount, Engine::CancellationToken token);
    Engine::Task<> ProcessAccountsConflictAsync(std::vector<UserInfo> accounts, Engine::CancellationToken token);
    // Ends a conflict between two accounts without a merge. The player stays signed in as before.
    void KeepAccount(Engine::CancellationToken token);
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
    std::optional<Engine::TaskSource<>> m_defaultFlow;  // set while the automatic sign-in runs
    Engine::ServiceTasks m_work;
};

}
