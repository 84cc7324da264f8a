#include "Game/Services/Player/CloudSave/CloudSaveSyncQueue.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"

#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"

namespace Game::Services::CloudSave {

using Engine::CancellationToken;
using Engine::Task;
using Engine::TaskSource;

static constexpr double UploadRetryDelay = 5;  // seconds

CloudSaveSyncQueue::CloudSaveSyncQueue(Engine::Container& services, CloudSaveSessionContext& context,
                                       CancellationToken loginToken)
    : ServiceUser(services), m_context(context), m_loginToken(std::move(loginToken)), m_work(Services()) {}

CloudSaveSyncQueue::~CloudSaveSyncQueue() { DropImmediatePush(); }

void CloudSaveSyncQueue::Start() {
    m_started = true;
    m_work.Run(RunAsync());
    m_changes = Get<ICloudSaveClientDataProvider>().OnProgressChanged([this] { Trigger(ProgressChanged); });
    if (m_immediatePush) Trigger(Explicit);
    m_logger.Debug("{0} Start - the login is resolved, syncing is open", LogTag);
}

void CloudSaveSyncQueue::Trigger(Source source) {
    if (std::exchange(m_listensTo[source], false)) ++m_triggers;
}

void CloudSaveSyncQueue::RequestUpload() {
    if (!CanRun()) return;
    m_logger.Debug("{0} RequestUpload - an upload was asked for explicitly", LogTag);
    Trigger(Explicit);
}

void CloudSaveSyncQueue::Flush() {
    if (CanRun() && Get<CloudSaveOperations>().IsReachable()) m_isFlushed = true;
}

Task<> CloudSaveSyncQueue::RunAsync() {
    const Engine::DisposableAction ended([this] { DropImmediatePush(); });
    while (true) {
        // Skips the wait if PushNowAsync was called during the previous upload.
        if (m_triggers == 0 && !m_immediatePush) {
            m_listensTo.fill(true);
            co_await Get<Engine::Frame>().Until([this] { return m_triggers > 0; }, m_loginToken);
        }
        m_triggers = std::max(0, m_triggers - 1);
        co_await RunSyncRoundAsync();
    }
}

Task<> CloudSaveSyncQueue::RunSyncRoundAsync() {
    const auto immediate = std::exchange(m_immediatePush, std::nullopt);
    bool isSafe = false;
    const Engine::DisposableAction answer([&] {
        if (immediate) TaskSource<bool>(*immediate).SetValue(isSafe);
    });
    isSafe = co_await RunRoundAsync(immediate.has_value());
}

Task<bool> CloudSaveSyncQueue::RunRoundAsync(bool skipDebounce) {
    // An upload that failed earlier is sent again first, unchanged. PushNowAsync must also upload the progress since
    // then, so a second upload follows.
    bool isOutdated = skipDebounce && m_pushFlow.HasPendingUpload();
    while (true) {
        if (skipDebounce) {
            m_loginToken.ThrowIfCancelled();
        } else {
            co_await WaitOutDebounceAsync();
        }
        Get<ICloudSaveAnalytics>().ReportSessionBegan(CloudSaveSyncSource::PeriodicSync);
        if (Get<ICloudSaveClientDataProvider>().IsOnboarding()) {
            m_logger.Debug("{0} RunSyncRoundAsync - onboarding, nothing is uploaded yet", LogTag);
            co_return true;
        }
        const auto outcome = co_await RunSyncAsync();
        if (!outcome || m_loginToken.IsCancelled() || outcome == PushOutcome::Blocked) co_return false;
        if (outcome != PushOutcome::RetryNeeded) {
            if (!std::exchange(isOutdated, false)) co_return true;
            continue;
        }
        m_logger.Debug("{0} RunSyncRoundAsync - the upload did not arrive, sending it again", LogTag);
        skipDebounce = false;
    }
}

Task<> CloudSaveSyncQueue::WaitOutDebounceAsync() {
    double seconds = std::max(0, Get<Configuration::SocialLoginConfig>().syncCooldownSeconds);
    if (m_pushFlow.HasPendingUpload()) seconds = std::max(seconds, UploadRetryDelay);
    auto& frame = Get<Engine::Frame>();
    const double end = frame.Time() + seconds;
    m_isFlushed = false;
    co_await frame.Until([&] { return m_isFlushed || frame.Time() >= end; }, m_loginToken);
}

Task<std::optional<PushOutcome>> CloudSaveSyncQueue::RunSyncAsync() {
    const TaskSource<> running = m_runningSync.emplace();
    const Engine::DisposableAction ended([this, running] {
        m_runningSync.reset();
        TaskSource<>(running).SetValue();
    });
    try {
        co_return co_await m_pushFlow.PushAsync(m_context, m_loginToken);
    } catch (const Engine::Cancelled&) {
        m_logger.Debug("{0} RunSyncAsync - cancelled, the login is over", LogTag);
    } catch (const std::exception&) {
        Get<ICloudSaveErrorReporter>().Report(std::current_exception());
    }
    co_return std::nullopt;
}

Task<bool> CloudSaveSyncQueue::PushNowAsync(CancellationToken token) {
    if (m_loginToken.IsCancelled()) {
        m_logger.Debug("{0} PushNowAsync - the login is over, the progress stays local", LogTag);
        co_return false;
    }
    if (!m_immediatePush) m_immediatePush.emplace();
    const TaskSource<bool> answer = *m_immediatePush;
    m_logger.Debug("{0} PushNowAsync - an upload was asked for and is being waited on", LogTag);
    if (m_started) {
        Trigger(Explicit);
        m_isFlushed = true;
    }
    try {
        co_return co_await answer.Wait(std::move(token));
    } catch (const Engine::Cancelled&) {
        co_return false;
    }
}

void CloudSaveSyncQueue::DropImmediatePush() {
    if (auto immediate = std::exchange(m_immediatePush, std::nullopt)) immediate->SetValue(false);
}

Task<> CloudSaveSyncQueue::WaitUntilIdleAsync() {
    if (m_runningSync) co_await TaskSource<>(*m_runningSync).Wait();
}

}
