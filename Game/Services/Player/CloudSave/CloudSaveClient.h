#pragma once

#include "Engine/Composition/ServiceTasks.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Player/CloudSave/CloudSaveService.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::CloudSave {

// The interface of the cloud save for the rest of the game. Its functions do not throw.
class ICloudSaveClient {
public:
    virtual ~ICloudSaveClient() = default;
    virtual void Initialize() = 0;
    // Whether the player has asked to delete all data, and the backend has not accepted this yet. Cloud save is
    // disabled until then.
    virtual bool IsDeletionPending() const = 0;
    // After a sign-in, decides whether to keep the save of the device or that of the cloud. Waits until cloud save is
    // enabled. A newer call cancels a waiting one.
    virtual Engine::Task<> ResolveLocalOrAccountAsync(UserInfo account, Engine::CancellationToken token) = 0;
    // Decides which account to keep if a sign-in returns two.
    virtual Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second,
                                                                 Engine::CancellationToken token) = 0;
    // Like ResolveLocalOrAccountAsync, but always takes the save of the account, because the player has chosen it.
    virtual Engine::Task<> ResolveAccountAsync(UserInfo account, Engine::CancellationToken token) = 0;
    // Uploads changes that are still waiting for their delayed upload.
    virtual void FlushSync() = 0;
    // Uploads the progress without a delay. The task returns true if the backend has the progress, or if nothing has to
    // be uploaded because the player is new or cloud save is switched off.
    virtual void PushNow() = 0;
    virtual Engine::Task<bool> PushNowAsync(Engine::CancellationToken token) = 0;
};

class CloudSaveClient : public ICloudSaveClient,
                        public Configuration::IRemoteConfigUpdateHandler,
                        public Velmora::Lifecycle::IApplicationEventsListener,
                        Engine::ServiceUser {
public:
    explicit CloudSaveClient(Engine::Container& services);
    ~CloudSaveClient();

    void Initialize() override;
    bool IsDeletionPending() const override;
    Engine::Task<> ResolveLocalOrAccountAsync(UserInfo account, Engine::CancellationToken token) override;
    Engine::Task<CloudSaveUserChoice> GetUserChoiceAsync(UserInfo first, UserInfo second,
                                                         Engine::CancellationToken token) override;
    Engine::Task<> ResolveAccountAsync(UserInfo account, Engine::CancellationToken token) override;
    void FlushSync() override;
    void PushNow() override { m_work.Run(PushAndForget()); }
    Engine::Task<bool> PushNowAsync(Engine::CancellationToken token) override;

    void OnConfigUpdated(Configuration::ConfigUpdateResult result) override;
    Engine::Task<> OnPause(bool isPaused) override;
    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    using Resolve = Engine::Task<> (CloudSaveService::*)(UserInfo, Engine::CancellationToken);

    bool IsEnabled() const;
    Engine::Task<> ResolveWhenEnabled(std::string_view caller, Resolve resolve, UserInfo account,
                                      Engine::CancellationToken token);
    Engine::Task<bool> WaitUntilEnabledAsync(std::string_view caller, Engine::CancellationToken token);
    void DropParkedResolve(bool runs);
    Engine::Task<> PushAndForget();

    CloudSaveService& m_service = Get();
    ICloudSaveAnalytics& m_analytics = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    bool m_wasEnabled = false;
    std::optional<Engine::TaskSource<bool>> m_parkedResolve;
    Engine::Subscription m_listening;
    Engine::ServiceTasks m_work;
};

}
