#include "Game/Services/Player/CloudSave/CloudSaveService.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"

namespace Game::Services::CloudSave {

using Engine::CancellationToken;
using Engine::Task;

CloudSaveLoginSession::CloudSaveLoginSession(Engine::Container& services, CancellationToken callerToken)
    : ServiceUser(services), m_login(Engine::CancellationSource::Linked({callerToken})),
      m_queue(services, m_context, m_login.Token()), m_uploadsBlocked(m_context.uploadsBlockedRaised.Subscribe([this] {
          m_logger.Warning("{0} OnUploadsBlocked - the upload limit is spent, this session stops syncing", LogTag);
          m_login.Cancel();
      })) {
    m_context.userId = Get<CloudSaveOperations>().UserId();
}

Task<> CloudSaveLoginSession::ResolveLocalOrAccountAsync(UserInfo account) {
    return ApplyAsync(m_flow.ResolveLocalOrAccountAsync(std::move(account), m_login.Token()));
}

Task<> CloudSaveLoginSession::ResolveAccountAsync() { return ApplyAsync(m_flow.ResolveAccountAsync(m_login.Token())); }

Task<CloudSaveUserChoice> CloudSaveLoginSession::GetUserChoiceAsync(UserInfo first, UserInfo second) {
    return m_flow.GetUserChoiceAsync(std::move(first), std::move(second), m_login.Token());
}

Task<> CloudSaveLoginSession::ApplyAsync(Task<LoginResolution> resolving) {
    ++m_resolutions;
    const Engine::DisposableAction ended([this] { --m_resolutions; });
    switch (co_await std::move(resolving)) {
        case LoginResolution::Done:
            m_login.Token().ThrowIfCancelled();
            m_queue.Start();
            break;
        case LoginResolution::UploadNeeded:
            co_await UploadAsync();
            break;
        case LoginResolution::HardRebootNeeded: {
            m_isRebooting = true;
            m_logger.Debug("{0} ShowPopupAndRebootAsync - the cloud save is on the device, restarting the app", LogTag);
            auto farewell = Get<ICloudSaveNotificationListener>().ShowHardRebootAsync();
            // Reboots even if the popup fails, because the running game can no longer save anything.
            co_await farewell.Settled();
            Get<IAppRebootService>().RequestReboot();
            break;
        }
    }
}

Task<> CloudSaveLoginSession::UploadAsync() {
    const PushOutcome outcome = co_await Get<CloudSavePushFlow>().PushAsync(m_context, m_login.Token());
    if (outcome == PushOutcome::Blocked) co_return;
    m_login.Token().ThrowIfCancelled();
    m_queue.Start();
    if (outcome == PushOutcome::RetryNeeded) m_queue.RequestUpload();
}

Task<> CloudSaveLoginSession::EndAsync() {
    m_uploadsBlocked.End();
    m_login.Cancel();
    co_await Get<Engine::Frame>().Until([this] { return m_resolutions == 0; });
    co_await m_queue.WaitUntilIdleAsync();
    m_logger.Debug("{0} DestroyAsync - the session is destroyed", LogTag);
}

CloudSaveService::CloudSaveService(Engine::Container& services) : ServiceUser(services), m_ending(Services()) {}

Task<CloudSaveService::Session> CloudSaveService::StartNewSessionAsync(CancellationToken token) {
    const int generation = ++m_generation;
    EndCurrentSession();
    if (m_endingSessions > 0) co_await Get<Engine::Frame>().Until([this] { return m_endingSessions == 0; });
    if (m_isRebooting) {
        m_logger.Debug("{0} StartNewSessionAsync - the cloud save was applied, the app will restart", LogTag);
        co_return nullptr;
    }
    if (m_generation != generation) co_return nullptr;
    if (!Get<Configuration::SocialLoginConfig>().enableCloudSave) {
        m_logger.Debug("{0} StartNewSessionAsync - cloud save was switched off while the call waited", LogTag);
        co_return nullptr;
    }
    m_current = std::make_shared<CloudSaveLoginSession>(Services(), std::move(token));
    co_return m_current;
}

void CloudSaveService::EndCurrentSession() {
    if (!m_current) return;
    ++m_endingSessions;
    m_ending.Run(
        [this](const Session& session) -> Task<> {
            const Engine::DisposableAction ended([this] { --m_endingSessions; });
            co_await session->EndAsync();
            if (session->IsRebooting()) m_isRebooting = true;
        },
        std::exchange(m_current, nullptr));
}

Task<> CloudSaveService::ResolveLocalOrAccountAsync(UserInfo account, CancellationToken token) {
    const Session session = co_await StartNewSessionAsync(std::move(token));
    if (!session) co_return;
    Get<ICloudSaveAnalytics>().ReportSessionBegan(CloudSaveSyncSource::AppStart);
    SessionStarted.Fire();
    const Engine::DisposableAction finished([this] { SessionFinished.Fire(); });
    co_await session->ResolveLocalOrAccountAsync(std::move(account));
}

Task<> CloudSaveService::ResolveAccountAsync(UserInfo, CancellationToken token) {
    const Session session = co_await StartNewSessionAsync(std::move(token));
    if (!session) co_return;
    Get<ICloudSaveAnalytics>().ReportSessionBegan(CloudSaveSyncSource::SaveConflictChoice);
    SessionStarted.Fire();
    const Engine::DisposableAction finished([this] { SessionFinished.Fire(); });
    co_await session->ResolveAccountAsync();
}

Task<CloudSaveUserChoice> CloudSaveService::GetUserChoiceAsync(UserInfo first, UserInfo second, CancellationToken token) {
    const Session session = co_await StartNewSessionAsync(std::move(token));
    // Without a session, the player cannot be asked which account to keep.
    if (!session) co_return CloudSaveUserChoice();
    co_return co_await session->GetUserChoiceAsync(std::move(first), std::move(second));
}

void CloudSaveService::FlushSync() {
    if (m_current) m_current->Queue().Flush();
}

Task<bool> CloudSaveService::PushNowAsync(CancellationToken token) {
    const Session session = m_current;
    co_return (session && co_await session->Queue().PushNowAsync(std::move(token)));
}

void CloudSaveService::Suspend() {
    if (!m_current) return;
    ++m_generation;
    m_logger.Debug("{0} Suspend - cloud save was switched off, destroying the session", LogTag);
    EndCurrentSession();
}

}
