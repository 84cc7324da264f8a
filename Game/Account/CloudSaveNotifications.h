#pragma once

#include "Game/Services/Interface/Windows/Window.h"
#include "Game/Services/Player/CloudSave/CloudSaveService.h"
#include "Game/Services/Player/Login/LoginFlowService.h"
#include "Modules/Memory/MemoryContext.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Account {

// Opens the windows of the cloud save and of signing in, above all other windows.
class CloudSaveNotifications : public Services::CloudSave::ICloudSaveNotificationListener,
                               public Services::Login::ILoginFlowUiService,
                               Engine::ServiceUser {
public:
    explicit CloudSaveNotifications(Engine::Container& services);

    Task<> ShowCloudNewerThanDeviceAsync() override;
    Task<bool> RequestUserChoiceAsync(Services::CloudSave::CloudMergeState local, Services::CloudSave::CloudMergeState cloud,
                                      int64_t cloudTimestamp, Services::CloudSave::CloudSaveChoicePopupType type) override;
    Task<bool> RequestOverwriteCloudConfirmAsync() override;
    Task<> ShowNoInternetAsync() override;
    Task<> ShowBlockingProgressAsync() override;
    Task<> HideBlockingProgressAsync() override;
    Task<> ShowHardRebootAsync() override;
    Task<> ShowApplyFailedAsync() override { return ShowSomethingWentWrong(); }

    Task<> ShowReloginLoaderAsync() override { return ShowBlockingProgressAsync(); }
    Task<> CloseReloginLoaderAsync() override { return HideBlockingProgressAsync(); }
    Task<bool> ShowLinkSyncRetryPopupAsync(Engine::CancellationToken token) override;
    Task<> ShowSignInFailedAsync() override { return ShowSomethingWentWrong(); }

private:
    using WindowsInstanceToken = Velmora::Windows::WindowsInstanceToken;

    std::string Placement() const;
    // The window closes when the returned action is destroyed.
    template <class Payload>
    Task<Engine::DisposableAction> Open(Velmora::Windows::WindowRegistrationId id, Payload payload);
    Task<> ShowSomethingWentWrong();
    Task<bool> AskAboutOlderSave(Services::CloudSave::CloudMergeState cloud, int64_t cloudTimestamp);
    // Returns whether to try again.
    Task<bool> ShowNoInternet(bool canClose, Engine::CancellationToken token);

    Velmora::Windows::WindowsService& m_windows = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Velmora::Memory::MemoryContextSource m_memory;
    Engine::TaskScope m_closing;
};

}
