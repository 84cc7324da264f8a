#pragma once

#include <array>

#include "Engine/Composition/ServiceTasks.h"
#include "Game/Services/Player/CloudSave/CloudSavePushFlow.h"

namespace Game::Services::CloudSave {

// Keeps the cloud up to date while the game runs: every change of the progress, and every request, is followed by a push a
// little later. One push ends before the next begins.
class CloudSaveSyncQueue : Engine::ServiceUser {
public:
    CloudSaveSyncQueue(Engine::Container& services, CloudSaveSessionContext& context, Engine::CancellationToken loginToken);
    ~CloudSaveSyncQueue();

    // Until then nothing is sent.
    void Start();
    bool CanRun() const { return m_started && !m_loginToken.IsCancelled(); }
    void RequestUpload();
    // Sends at once what waits for its time, if there is a network.
    void Flush();
    // At once. True when the progress is safe.
    Engine::Task<bool> PushNowAsync(Engine::CancellationToken token);
    // Ends when no push is under way.
    Engine::Task<> WaitUntilIdleAsync();

private:
    enum Source : uint8_t { ProgressChanged, Explicit };

    void Trigger(Source source);
    Engine::Task<> RunAsync();
    Engine::Task<> RunSyncRoundAsync();
    Engine::Task<bool> RunRoundAsync(bool skipDebounce);
    Engine::Task<> WaitOutDebounceAsync();
    // Nothing if it failed.
    Engine::Task<std::optional<PushOutcome>> RunSyncAsync();
    void DropImmediatePush();

    CloudSaveSessionContext& m_context;
    Engine::CancellationToken m_loginToken;
    CloudSavePushFlow& m_pushFlow = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();

    bool m_started = false;
    std::vector<Engine::Subscription> m_changes;
    // Who has brought a trigger is heard again when the queue has nothing left to do.
    std::array<bool, 2> m_listensTo{};
    int m_triggers = 0;
    bool m_isFlushed = false;
    std::optional<Engine::TaskSource<bool>> m_immediatePush;
    std::optional<Engine::TaskSource<>> m_runningSync;
    Engine::ServiceTasks m_work;
};

}
