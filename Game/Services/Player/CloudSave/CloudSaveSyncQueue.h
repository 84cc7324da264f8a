#pragma once

#include <array>

#include "Engine/Composition/ServiceTasks.h"
#include "Game/Services/Player/CloudSave/CloudSavePushFlow.h"

namespace Game::Services::CloudSave {

// Uploads changes of the progress after a short delay.
class CloudSaveSyncQueue : Engine::ServiceUser {
public:
    CloudSaveSyncQueue(Engine::Container& services, CloudSaveSessionContext& context, Engine::CancellationToken loginToken);
    ~CloudSaveSyncQueue();

    // Nothing is uploaded before this call.
    void Start();
    bool CanRun() const { return m_started && !m_loginToken.IsCancelled(); }
    void RequestUpload();
    // Sends a delayed upload now, if there is a network.
    void Flush();
    // Uploads without a delay. Returns true if the backend has the progress, or if a new player has nothing to upload
    // yet.
    Engine::Task<bool> PushNowAsync(Engine::CancellationToken token);
    Engine::Task<> WaitUntilIdleAsync();

private:
    enum Source : uint8_t { ProgressChanged, Explicit };

    void Trigger(Source source);
    Engine::Task<> RunAsync();
    Engine::Task<> RunSyncRoundAsync();
    Engine::Task<bool> RunRoundAsync(bool skipDebounce);
    Engine::Task<> WaitOutDebounceAsync();
    // Returns nullopt if the upload failed or was cancelled.
    Engine::Task<std::optional<PushOutcome>> RunSyncAsync();
    void DropImmediatePush();

    CloudSaveSessionContext& m_context;
    Engine::CancellationToken m_loginToken;
    CloudSavePushFlow& m_pushFlow = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();

    bool m_started = false;
    std::vector<Engine::Subscription> m_changes;
    // For each `Source`: whether its next request starts an upload. After that request, the source is ignored until the
    // queue is idle.
    std::array<bool, 2> m_listensTo{};
    int m_triggers = 0;
    bool m_isFlushed = false;
    std::optional<Engine::TaskSource<bool>> m_immediatePush;
    std::optional<Engine::TaskSource<>> m_runningSync;
    Engine::ServiceTasks m_work;
};

}
