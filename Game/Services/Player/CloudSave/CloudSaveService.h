#pragma once

#include <memory>

#include "Engine/Composition/ServiceTasks.h"
#include "Game/Services/Player/CloudSave/CloudSaveLoginFlow.h"
#include "Game/Services/Player/CloudSave/CloudSaveSyncQueue.h"

namespace Game::Services::CloudSave {

// Ends the application. The player has to start it again.
class IAppRebootService {
public:
    virtual ~IAppRebootService() = default;
    virtual void RequestReboot() = 0;
};

// Lives from one sign-in to the next. Decides which save to keep, and then uploads all changes to the cloud.
class CloudSaveLoginSession : Engine::ServiceUser {
public:
    CloudSaveLoginSession(Engine::Container& services, Engine::CancellationToken callerToken);

    Engine::Task<> ResolveLocalOrAccountAsync(UserInfo account);
    Engine::Task<> ResolveAccountAsync();
    Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second);

    CloudSaveSyncQueue& Queue() { return m_queue; }
    bool IsRebooting() const { return m_isRebooting; }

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

// Owns the session. There is at most one; a new one begins when the old one has ended.
class CloudSaveService : Engine::ServiceUser {
public:
    explicit CloudSaveService(Engine::Container& services);

    // ResolveLocalOrAccountAsync decides which save to keep. ResolveAccountAsync always downloads the save of the
    // account, because the player has chosen it.
    Engine::Task<> ResolveLocalOrAccountAsync(UserInfo account, Engine::CancellationToken token);
    Engine::Task<> ResolveAccountAsync(UserInfo account, Engine::CancellationToken token);
    Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second, Engine::CancellationToken token);

    void FlushSync();
    Engine::Task<bool> PushNowAsync(Engine::CancellationToken token);
    // Ends the session. Called when cloud save is switched off.
    void Suspend();

    // Whether changes of the progress are uploaded automatically. Also true while there is nothing to upload.
    bool IsSyncing() const { return m_current && m_current->Queue().CanRun(); }
    int64_t SyncPoint() const { return Get<CloudSaveOperations>().SyncPoint(); }
    Engine::Signal<> SessionStarted;
    Engine::Signal<> SessionFinished;

private:
    using Session = std::shared_ptr<CloudSaveLoginSession>;

    // Returns null if the session is no longer needed: after a newer call, before a reboot, or if cloud save was
    // switched off.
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
