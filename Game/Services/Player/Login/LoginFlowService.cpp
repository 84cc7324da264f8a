#include "Game/Services/Player/Login/LoginFlowService.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/Together.h"
#include "Game/Services/Foundation/Configuration/EcpmProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"
#include "Modules/Privacy/ConsentCleanerService.h"
#include "Modules/Sessions/SessionService.h"
#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/CrashReports/CrashReporter.h"

namespace Game::Services::Login {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::Login::AuthResult;
using Velmora::Login::LoginInfo;

static constexpr std::string_view Tag = "[LoginFlowService]";

struct MultipleAccountException : std::runtime_error {
    MultipleAccountException() : runtime_error("[HTTP] MultipleAccountException detected") {}
};

LoginFlowService::LoginFlowService(Engine::Container& services, LoginFlowSettings settings)
    : ServiceUser(services), m_settings(settings), m_work(Services()) {
    auto& requests = Get<Velmora::Http::AuthorizedHttpRequestService>();
    m_authenticationInvalid = requests.OnAuthenticationInvalid.Subscribe([this](const std::string& code) {
        if (code != "MultiplyAccountException" || std::exchange(m_multipleSessionReported, true)) return;
        Get<Platform::CrashReporter>().LogException(MultipleAccountException());
        m_logger.Information("{0} MultipleAccountException sent to Crashlytics", Tag);
    });
}

LoginInfo LoginFlowService::GetLoginInfo() {
    Get<Velmora::User::UserService>().SetIsUniqueSession(Get<Configuration::SocialLoginConfig>().uniqueSessionEnabled);
    return {.externalAnalyticsId = Get<Platform::AppsflyerSdk>().GetAppsFlyerId(),
            .isFirstSession = Get<Velmora::Sessions::SessionService>().SessionNumber() == 1,
            .interEcpm = Get<Configuration::EcpmProvider>().InterEcpm()};
}

Task<> LoginFlowService::ExecuteStartupLoginFlowAsync(CancellationToken token) {
    co_await m_login.InitializeAsync(token);
    if (token.IsCancelled()) co_return;
    m_cloudSave.Initialize();
    if (token.IsCancelled()) co_return;
    m_loginInfo = GetLoginInfo();
    co_await ExecuteDefaultFlowAsync(token);
    m_work.Run(RunWatchdog(std::move(token)));
}

Task<> LoginFlowService::ExecuteDefaultFlowAsync(CancellationToken token) {
    if (const auto running = m_defaultFlow) co_return co_await running->Wait();
    m_defaultFlow.emplace();
    const Engine::DisposableAction over([this] { std::exchange(m_defaultFlow, {})->SetValue(); });
    m_logger.Information("{0} Logging in, IsUniqueSession: {1}", Tag, Get<Velmora::User::UserService>().IsUniqueSession());
    auto result = co_await m_login.SignInAutomaticallyAsync(*m_loginInfo, {}, token);
    if (result.result == AuthResult::Success &&
        co_await Get<Velmora::Privacy::ConsentCleanerService>().RepeatPendingDeletion()) {
        // The next sign-in must not use the social accounts, because they were linked with the deleted account.
        for (auto* adapter : Services().All<Velmora::Login::AuthAdapter>()) adapter->SignOut();
        result = co_await m_login.SignInAutomaticallyAsync(*m_loginInfo, {}, token);
    }
    co_await ProcessAsync(std::move(result), std::move(token));
}

Task<> LoginFlowService::ProcessAsync(AuthorizeResult result, CancellationToken token) {
    if (result.result == AuthResult::Success) {
        m_logger.Information("{0} Login succeeded, handing the account over to cloud save", Tag);
        if (const auto& account = Get<Velmora::User::UserService>().Account())
            ResolveCloudSave(*account, false, std::move(token));
    } else if (result.result == AuthResult::Conflict) {
        co_await ProcessAccountsConflictAsync(std::move(result.conflict), std::move(token));
    } else if (result.result == AuthResult::HttpError) {
        m_logger.Information("{0} Login http error", Tag);
    } else {
        m_logger.Error("{0} Login error: {1}", Tag, result.result);
    }
}

void LoginFlowService::ResolveCloudSave(UserInfo account, bool shouldResolveAccount, CancellationToken token) {
    m_work.Run(shouldResolveAccount ? m_cloudSave.ResolveAccountAsync(std::move(account), std::move(token))
                                    : m_cloudSave.ResolveLocalOrAccountAsync(std::move(account), std::move(token)));
}

Task<> LoginFlowService::ProcessAccountsConflictAsync(std::vector<UserInfo> accounts, CancellationToken token) {
    if (accounts.size() < 2) {
        m_logger.Error("{0} Login reported a conflict with {1} accounts", Tag, accounts.size());
        co_return;
    }
    m_logger.Information("{0} Login returned two accounts, asking cloud save which one to continue with", Tag);
    auto choice = co_await m_cloudSave.GetUserChoiceAsync(accounts[0], accounts[1], token);
    if (!choice.account) {
        m_logger.Information("{0} No account was chosen", Tag);
        co_return KeepAccount(std::move(token));
    }
    if (!co_await MergeChosenAccountAsync(*choice.account, std::move(accounts), token)) {
        KeepAccount(std::move(token));
        co_return co_await Get<ILoginFlowUiService>().ShowSignInFailedAsync();
    }
    // `choice.account` may be outdated: the progress may have been uploaded while the player was choosing.
    const auto& merged = Get<Velmora::User::UserService>().Account();
    ResolveCloudSave(merged ? *merged : *choice.account, choice.shouldResolveAccount, std::move(token));
}

void LoginFlowService::KeepAccount(CancellationToken token) {
    const auto& account = Get<Velmora::User::UserService>().Account();
    if (m_login.CancelConflict() && account) ResolveCloudSave(*account, false, std::move(token));
}

Task<bool> LoginFlowService::MergeChosenAccountAsync(UserInfo chosen, std::vector<UserInfo> accounts,
                                                     CancellationToken token) {
    const UserInfo& other = accounts[chosen.userId == accounts[0].userId ? 1 : 0];
    m_logger.Information("{0} Merging account {1} into the chosen {2}", Tag, other.userId, chosen.userId);
    const auto result = co_await m_login.MergeAsync(chosen, other, {}, std::move(token));
    if (result.result != AuthResult::Success) m_logger.Error("{0} Merge failed: {1}", Tag, result.result);
    co_return result.result == AuthResult::Success;
}

Task<> LoginFlowService::RunWatchdog(CancellationToken token) {
    m_logger.Information("{0} Watchdog run.", Tag);
    while (true) {
        m_logger.Information("{0} Watchdog: rechecking authorization status in {1} seconds", Tag,
                             m_settings.watchdogRetryDelay);
        co_await Get<Engine::Frame>().Seconds(m_settings.watchdogRetryDelay, token);
        if (m_login.IsSignedIn()) co_return;
        m_logger.Information("{0} Watchdog: try update authorization status", Tag);
        co_await ExecuteDefaultFlowAsync(token);
    }
}

std::vector<AuthAdapterId> LoginFlowService::GetSignInMethods() const {
    const auto& config = Get<Configuration::SocialLoginConfig>();
    if (!config.enableSocialLogin || !config.enableCloudSave) return {};
    std::vector<AuthAdapterId> ways;
    if (config.nativeSocialEnable) ways = {Velmora::Login::GoogleAdapterId, Velmora::Login::AppleAdapterId};
    if (config.fbSocialEnable) ways.push_back(Velmora::Login::FacebookAdapterId);
    std::erase_if(ways, [this](const AuthAdapterId& way) { return !m_login.IsLoginSupportedBy(way); });
    return ways;
}

std::optional<AuthAdapterId> LoginFlowService::SignedInWith() const {
    using enum Velmora::Login::LoginAdapterState;
    if (m_cloudSave.IsDeletionPending()) return std::nullopt;
    for (const AuthAdapterId& way : GetSignInMethods()) {
        const auto state = m_login.StatusBy(way);
        // Offline, the game is not signed in to the backend. The account of the last sign-in is returned then.
        if (state == Authorized || (state == Authenticated && !m_login.IsSignedIn())) return way;
    }
    return std::nullopt;
}

// `Fail` also means that the player closed the window of the social network. That is not an error.
static bool HasFailed(AuthResult result) {
    using enum AuthResult;
    return result != Success && result != Conflict && result != Canceled && result != Fail;
}

Task<> LoginFlowService::SignInWithSocialAsync(AuthAdapterId adapterId, CancellationToken token) {
    if (!m_loginInfo) m_loginInfo = GetLoginInfo();
    auto& ui = Get<ILoginFlowUiService>();
    co_await ui.ShowReloginLoaderAsync();
    auto signingIn = [](LoginFlowService& self, AuthAdapterId id,
                        CancellationToken cancelled) -> Task<std::optional<AuthorizeResult>> {
        if (!co_await self.SyncProgressBeforeLinkAsync(cancelled)) co_return std::nullopt;
        self.m_logger.Information("{0} Signing in with {1}", Tag, id.Id());
        co_return co_await self.m_login.SignInAsync(id, *self.m_loginInfo, {}, cancelled);
    }(*this, adapterId, token);
    co_await signingIn.Settled();
    co_await ui.CloseReloginLoaderAsync();
    auto result = signingIn.Take();
    if (!result) co_return;
    const bool hasFailed = HasFailed(result->result);
    co_await ProcessAsync(std::move(*result), std::move(token));
    if (hasFailed) co_await ui.ShowSignInFailedAsync();
}

Task<bool> LoginFlowService::SyncProgressBeforeLinkAsync(CancellationToken token) {
    auto& ui = Get<ILoginFlowUiService>();
    while (!co_await PushProgressWithinTimeoutAsync(token)) {
        if (token.IsCancelled()) co_return false;
        co_await ui.CloseReloginLoaderAsync();
        if (!co_await ui.ShowLinkSyncRetryPopupAsync(token)) {
            m_logger.Information("{0} Link dropped: the progress is not on the server and the player closed the notice",
                                 Tag);
            co_return false;
        }
        m_logger.Information("{0} Retrying the progress upload before the link", Tag);
        co_await ui.ShowReloginLoaderAsync();
    }
    co_return true;
}

Task<bool> LoginFlowService::PushProgressWithinTimeoutAsync(CancellationToken token) {
    Engine::TaskSource<bool> answer;
    // The upload continues after the timeout.
    m_work.Run(
        [this](Engine::TaskSource<bool>& pushed, CancellationToken& cancelled) -> Task<> {
            // Nothing is uploaded while a deletion is pending. The automatic sign-in sends the deletion request again.
            if (m_cloudSave.IsDeletionPending()) co_await ExecuteDefaultFlowAsync(cancelled);
            pushed.SetValue(co_await m_cloudSave.PushNowAsync(cancelled));
        },
        answer, token);
    auto& frame = Get<Engine::Frame>();
    const double end = frame.Time() + m_settings.linkSyncTimeout;
    co_await frame.Until([&] { return answer.IsDone() || token.IsCancelled() || frame.Time() >= end; });
    if (answer.IsDone()) co_return co_await answer.Wait();
    m_logger.Information("{0} The progress upload did not confirm in {1}s, asking the player", Tag,
                         m_settings.linkSyncTimeout);
    co_return false;
}

}
