#include "Game/Flow/GameApplication.h"

#include "Engine/Application/Application.h"
#include "Engine/Application/RegisterParts.h"
#include "Game/Flow/BootSteps.h"
#include "Game/Flow/DesktopAds.h"
#include "Game/Flow/DesktopStore.h"
#include "Game/Flow/GameInstaller.h"
#include "Game/Flow/GameRootTree.h"
#include "Game/Flow/GameTypes.h"
#include "Game/Flow/Hooks.h"
#include "Game/Flow/PostBootSteps.h"
#include "Game/Flow/States.h"
#include "Game/Services/Connections/Device/DeviceInstaller.h"
#include "Game/Services/Connections/Notifications/NotificationsInstaller.h"
#include "Game/Services/Connections/Privacy/PrivacyInstaller.h"
#include "Game/Services/Content/Catalogues/CataloguesInstaller.h"
#include "Game/Services/Content/Levels/LevelsInstaller.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Foundation/Configuration/ConfigurationInstaller.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/SavesInstaller.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Game/Services/Foundation/Time/TimeInstaller.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInstaller.h"
#include "Game/Services/Interface/Windows/WindowsVariantResolver.h"
#include "Game/Services/Player/CloudSave/CloudSaveService.h"
#include "Game/Services/Player/Economy/EconomyInstaller.h"
#include "Game/Services/Player/Lives/LivesInstaller.h"
#include "Game/Services/Player/Revive/ReviveInstaller.h"
#include "Game/Services/Player/Support/SupportInstaller.h"
#include "Game/Session/SessionInstaller.h"
#include "Modules/Analytics/AnalyticsInstaller.h"
#include "Modules/BackendAccess.h"
#include "Modules/DeviceAccess.h"
#include "Modules/FeatureAssets/FeatureAssetsInstaller.h"
#include "Modules/Framework.h"
#include "Modules/Logging/LoggingInstaller.h"
#include "Modules/States/StatesService.h"
#include "Platform/StandIns.h"

namespace Game::Flow {

using Engine::Container;

namespace {

// Quits instead of restarting.
struct AppRebootService : Services::CloudSave::IAppRebootService, Engine::ServiceUser {
    using ServiceUser::ServiceUser;
    void RequestReboot() override { Get<Engine::Application>().Quit(); }
};

}

// The order matters. If several services are registered under the same interface, `Get` returns the last one. Hooks,
// boot steps and listeners run in the order of registration.
static void InstallGame(Container& container, const GameSettings& settings, Services::Backend::BackendChoice& backend) {
    using namespace Services;
    const std::filesystem::path& folder = settings.dataFolder;
    Velmora::Logging::InstallLogging(
        container, folder, settings.isQuiet ? Velmora::Logging::InTerminal::No : Velmora::Logging::InTerminal::Yes);
    Velmora::InstallFramework(container);
    Storage::InstallStorage(container, folder);
    Platform::InstallDesktop(container, folder,
                             backend.IsLocal() ? Platform::BackendPlace::Inside : Platform::BackendPlace::Elsewhere);
    Velmora::InstallBackendAccess(container, backend.Configuration(), backend.Settings());
    Velmora::InstallDeviceAccess(container);
    Velmora::Analytics::InstallAnalyticsElements(container, folder);
    Privacy::InstallPrivacy(container);
    Velmora::FeatureAssets::InstallFeatureAssets(container, folder);
    Configuration::InstallConfiguration(container, folder);
    Time::InstallTime(container);
    Saves::InstallSaves(container);
    Levels::InstallLevels(container, folder, backend.Url());
    Economy::InstallEconomy(container);
    Lives::InstallLives(container);
    Revive::InstallRevive(container);
    Support::InstallSupport(container);
    Device::InstallDevice(container);
    Notifications::InstallNotifications(container);
    Services::LiveOps::InstallLiveOps(container);
    Catalogues::InstallCatalogues(container);
    Register<AppRebootService, Services::CloudSave::IAppRebootService>(container);
    InstallRooms(container);
    Session::InstallSession(container);
    InstallStateTransitions(container);
    InstallStates(container);
    InstallRootTree(container);
    InstallHooks(container);
    InstallBootSteps(container);
    InstallPostBootSteps(container);
}

class ChosenLook : public Services::Windows::UiVariantConfig {
public:
    ChosenLook(Container& c, bool useNewUI)
        : UiVariantConfig(c.Get<Services::Configuration::FeatureFlagService>(),
                          c.Get<Services::Configuration::ApplicationConfig>()),
          m_useNewUI(useNewUI) {}
    bool UseNewUI() override { return m_useNewUI; }

private:
    const bool m_useNewUI;
};

GameApplication::GameApplication(Engine::Application& engine, const GameSettings& settings,
                                 const std::function<void(Container&)>& change)
    : m_backend(settings.backend, settings.dataFolder), m_start(engine.frame.Errors()) {
    // A higher rate would drain the battery.
    engine.window.SetTargetFrameRate(60);
    engine.touches.SetMultiTouch(false);
    AddGameTypes(engine);
    Engine::RegisterParts(engine, m_container);
    InstallGame(m_container, settings, m_backend);
    InstallDesktopStore(m_container, settings.dataFolder, settings.ads ? StoreWindow::Shown : StoreWindow::None);
    if (settings.ads) InstallDesktopAds(m_container, *settings.ads);
    if (settings.level) {
        m_container.Single<StartLevel>(
            [index = *settings.level](Container&) { return std::make_unique<StartLevel>(index); });
    }
    if (settings.useNewUI) {
        m_container
            .Single<ChosenLook>(
                [useNewUI = *settings.useNewUI](Container& c) { return std::make_unique<ChosenLook>(c, useNewUI); })
            .As<Services::Windows::UiVariantConfig, Services::Configuration::IUiVariantConfig>();
    }
    if (change) change(m_container);
    if (!settings.language.empty()) {
        m_container.Get<Services::Storage::PlayerPrefsStorage>().Save(
            Services::Localization::LocalizationManager::LastSelectedLocalePpKey, settings.language);
    }
    // The constructor of LocalizationManager loads the default texts, which the first screens need.
    m_container.Get<Services::Localization::LocalizationManager>();
    m_container.Start();
    m_start.Run(m_container.Get<Velmora::States::IStatesService>().EnterAsync<LogoState>());
}

GameApplication::~GameApplication() {
    // The active state must end before the services and windows that it uses are destroyed.
    m_container.Get<Velmora::States::StatesService>().Stop();
}

}
