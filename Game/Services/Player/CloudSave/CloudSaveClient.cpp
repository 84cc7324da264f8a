#include "Game/Services/Player/CloudSave/CloudSaveClient.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"

#include "Engine/Frame/Frame.h"
#include "Modules/Privacy/ConsentCleanerService.h"

namespace Game::Services::CloudSave {

using Engine::CancellationToken;
using Engine::Task;

CloudSaveClient::CloudSaveClient(Engine::Container& services) : ServiceUser(services), m_work(Services()) {}

CloudSaveClient::~CloudSaveClient() { DropParkedResolve(false); }

bool CloudSaveClient::IsEnabled() const {
    return !IsDeletionPending() && Get<Configuration::SocialLoginConfig>().enableCloudSave;
}

bool CloudSaveClient::IsDeletionPending() const {
    return Velmora::Privacy::ConsentCleanerService::IsDeletionPending(Get<Engine::Files::Preferences>(),
                                                                      Get<Velmora::User::UserService>());
}

void CloudSaveClient::Initialize() {
    m_wasEnabled = IsEnabled();
    m_listening = Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::High);
    if (!m_wasEnabled) m_logger.Debug("{0} Initialize Cancelled - IsEnabled FALSE", ClientTag);
}

Task<> CloudSaveClient::ResolveLocalOrAccountAsync(UserInfo account, CancellationToken token) {
    return ResolveWhenEnabled("ResolveLocalOrAccountAsync", &CloudSaveService::ResolveLocalOrAccountAsync,
                              std::move(account), std::move(token));
}

Task<> CloudSaveClient::ResolveAccountAsync(UserInfo account, CancellationToken token) {
    return ResolveWhenEnabled("ResolveAccountAsync", &CloudSaveService::ResolveAccountAsync, std::move(account),
                              std::move(token));
}

Task<> CloudSaveClient::ResolveWhenEnabled(std::string_view caller, Resolve resolve, UserInfo account,
                                           CancellationToken token) {
    try {
        if (!co_await WaitUntilEnabledAsync(caller, token)) co_return;
        co_await Get<ICloudSaveClientDataProvider>().WaitUntilReadyAsync();
        co_await (m_service.*resolve)(std::move(account), std::move(token));
    } catch (const Engine::Cancelled&) {
        m_logger.Debug("{0} Resolve - cancelled", ClientTag);
    } catch (const std::exception&) {
        Get<ICloudSaveErrorReporter>().Report(std::current_exception());
    }
}

Task<bool> CloudSaveClient::WaitUntilEnabledAsync(std::string_view caller, CancellationToken token) {
    DropParkedResolve(false);
    if (IsEnabled()) co_return true;
    const Engine::TaskSource<bool> parked = m_parkedResolve.emplace();
    m_logger.Debug("{0} {1} Parked - IsEnabled FALSE", ClientTag, caller);
    const bool runs = co_await parked.Wait(std::move(token));
    if (!runs) m_logger.Debug("{0} {1} Cancelled - the parked request was dropped", ClientTag, caller);
    co_return runs;
}

void CloudSaveClient::DropParkedResolve(bool runs) {
    if (auto parked = std::exchange(m_parkedResolve, std::nullopt)) parked->SetValue(runs);
}

Task<CloudSaveUserChoice> CloudSaveClient::GetUserChoiceAsync(UserInfo first, UserInfo second, CancellationToken token) {
    if (!IsEnabled()) {
        m_logger.Debug("{0} GetUserChoiceAsync Cancelled - IsEnabled FALSE", ClientTag);
        // While cloud save is disabled, the player cannot be asked. The account that is not chosen would be deleted
        // with its save, so neither is chosen.
        co_return CloudSaveUserChoice();
    }
    try {
        co_await Get<ICloudSaveClientDataProvider>().WaitUntilReadyAsync();
        co_return co_await m_service.GetUserChoiceAsync(std::move(first), std::move(second), std::move(token));
    } catch (const Engine::Cancelled&) {
        m_logger.Debug("{0} GetUserChoiceAsync - cancelled", ClientTag);
    } catch (const std::exception&) {
        Get<ICloudSaveErrorReporter>().Report(std::current_exception());
    }
    // Without a choice nothing is merged. The next sign-in asks again.
    co_return CloudSaveUserChoice();
}

void CloudSaveClient::FlushSync() {
    if (IsEnabled()) m_service.FlushSync();
}

Task<bool> CloudSaveClient::PushNowAsync(CancellationToken token) {
    if (!IsEnabled()) {
        m_logger.Debug("{0} PushNowAsync Skipped - IsEnabled FALSE", ClientTag);
        co_return !IsDeletionPending();
    }
    try {
        co_return co_await m_service.PushNowAsync(std::move(token));
    } catch (const Engine::Cancelled&) {
        m_logger.Debug("{0} PushNowAsync - cancelled", ClientTag);
    } catch (const std::exception&) {
        Get<ICloudSaveErrorReporter>().Report(std::current_exception());
    }
    co_return false;
}

Task<> CloudSaveClient::PushAndForget() { co_await PushNowAsync({}); }

void CloudSaveClient::OnConfigUpdated(Configuration::ConfigUpdateResult result) {
    if (result == Configuration::ConfigUpdateResult::Error) return;
    const bool isEnabled = IsEnabled();
    const bool wasEnabled = std::exchange(m_wasEnabled, isEnabled);
    if (isEnabled && m_parkedResolve) {
        m_logger.Debug("{0} OnConfigUpdated - cloud save was switched on, running the request that waited for it",
                       ClientTag);
        DropParkedResolve(true);
    } else if (isEnabled && !wasEnabled) {
        m_logger.Debug("{0} OnConfigUpdated - cloud save was switched on, waiting for the next login", ClientTag);
    } else if (!isEnabled && wasEnabled) {
        m_logger.Debug("{0} OnConfigUpdated - cloud save was switched off", ClientTag);
        m_service.Suspend();
    }
}

Task<> CloudSaveClient::OnPause(bool isPaused) { return OnFocus(!isPaused); }

Task<> CloudSaveClient::OnFocus(bool hasFocus) {
    if (hasFocus) {
        m_analytics.ReportReturnedFromBackground();
    } else if (IsEnabled()) {
        m_analytics.ReportBackgroundSyncStarted();
        FlushSync();
    }
    co_return;
}

}
