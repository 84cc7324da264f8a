#pragma once

#include <memory>

#include "Engine/Composition/ServiceTasks.h"
#include "Game/Services/Player/CloudSave/CloudSaveLoginFlow.h"
#include "Game/Services/Player/CloudSave/CloudSaveSyncQueue.h"

namespace Game::Services::CloudSave {

// Ends the application, so that the player starts it with another save.
class IAppRebootService {
public:
    virtual ~IAppRebootService() = default;
    virtual void RequestReboot() = 0;
};

// From one sign-in to the next: finds out which progress counts, and then keeps it in the cloud.
class CloudSaveLoginSession : Engine::ServiceUser {
public:
    CloudSaveLoginSession(Engine::Container& services, Engine::CancellationToken callerToken);

    Engine::Task<> ResolveLocalOrAccountAsync(UserInfo account);
    Engine::Task<> ResolveAccountAsync();
    Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second);

    CloudSaveSyncQueue& Queue() { return m_queue; }
    bool IsRebooting() const { return m_isRebooting; }

    // Ends when nothing of it is under way any more.
    Engine::Task<> EndAsync();

private:
    Engine::Task<> ApplyAsync(Engine::Task<LoginResolution> resolving);
    Engine::Task<> UploadAsync();

    CloudSaveLoginFlow& m_flow = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::CancellationSource m_login;
    CloudSaveSessionContext m_context;
    CloudSaveSyncQueue m_queue;
    Engine::Subscription m_uploadsBlocked;
    int m_resolutions = 0;
    bool m_isRebooting = false;
};

// The one way into all this. There is at most one session, and the next begins when the last has ended.
class CloudSaveService : Engine::ServiceUser {
public:
    explicit CloudSaveService(Engine::Container& services);

    // After a sign-in, with the account. They end when it is settled, and throw what went wrong.
    Engine::Task<> ResolveLocalOrAccountAsync(UserInfo account, Engine::CancellationToken token);
    Engine::Task<> ResolveAccountAsync(UserInfo account, Engine::CancellationToken token);
    Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second, Engine::CancellationToken token);

    void FlushSync();
    Engine::Task<bool> PushNowAsync(Engine::CancellationToken token);
    // Cloud save was switched off.
    void Suspend();

    // Whether every change follows into the cloud.
    bool IsSyncing() const { return m_current && m_current->Queue().CanRun(); }
    int64_t SyncPoint() const { return Get<CloudSaveOperations>().SyncPoint(); }
    Engine::Signal<> SessionStarted;
    Engine::Signal<> SessionFinished;

private:
    using Session = std::shared_ptr<CloudSaveLoginSession>;

    // Null if there is no place for one any more.
    Engine::Task<Session> StartNewSessionAsync(Engine::CancellationToken token);
    void EndCurrentSession();

    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Session m_current;
    int m_endingSessions = 0;
    int m_generation = 0;
    bool m_isRebooting = false;
    Engine::ServiceTasks m_ending;
};

}
