#include "Game/Account/AccountInstaller.h"

#include "Game/Account/CloudSaveNotifications.h"
#include "Game/Account/SavePopups.h"
#include "Game/Services/Player/CloudSave/CloudSaveInstaller.h"
#include "Game/Services/Player/Login/SocialLoginAnalytics.h"
#include "Modules/Windows/WindowsBuilder.h"

namespace Game::Account {

void InstallAccount(Engine::Container& container) {
    Services::CloudSave::InstallCloudSave(container);
    Engine::Register<CloudSaveNotifications, Services::CloudSave::ICloudSaveNotificationListener,
                     Services::Login::ILoginFlowUiService>(container);
    Engine::Register<Services::Login::LoginFlowService, Services::Login::ISocialSignIn>(container);
    Engine::Register<Services::Login::SocialLoginAnalytics, Services::CloudSave::ICloudSaveAnalytics>(container);
    Engine::Register<Services::Login::SocialLoginPopupAnalyticsContributor,
                     Services::Analytics::IScreenAnalyticsContributor>(container);

    Velmora::Windows::WindowsBuilder windows(container);
    windows.RegisterPresenter<CloudSaveConflictPopupPresenter, CloudSaveConflictPopupView>()
        .As(GameWindowsNames::CloudSaveConflictPopup)
        .WithReference("Account/CloudSaveConflict");
    windows.RegisterPresenter<CloudSaveOverwriteConfirmPopupPresenter, CloudSaveOverwriteConfirmPopupView>()
        .As(GameWindowsNames::CloudSaveOverwriteConfirmPopup)
        .WithReference("Account/CloudSaveOverwriteConfirm");
    windows.RegisterPresenter<CloudSaveNeedUpdatePopupPresenter, CloudSaveNeedUpdatePopupView>()
        .As(GameWindowsNames::CloudSaveNeedUpdatePopup)
        .WithReference("Account/CloudSaveNeedUpdate");
    windows.RegisterPresenter<SocialLoginAnotherSaveFoundPresenter, SocialLoginAnotherSaveFoundView>()
        .As(GameWindowsNames::SocialLoginAnotherSaveFound)
        .WithReference("Account/AnotherSaveFound");
    windows.RegisterPresenter<SocialLoginRestartPopupPresenter, SocialLoginRestartPopupView>()
        .As(GameWindowsNames::SocialLoginRestartPopup)
        .WithReference("Account/Restart");
}

}
