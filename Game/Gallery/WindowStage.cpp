#include "Game/Gallery/WindowStage.h"

#include <filesystem>

#include "Engine/Application/RegisterParts.h"
#include "Engine/Files/Preferences.h"
#include "Game/Flow/GameInstaller.h"
#include "Game/Gallery/Scenes/CascadeEventScenes.h"
#include "Game/Gallery/Scenes/RewardScenes.h"
#include "Game/Gallery/StandIns/StandIns.h"
#include "Game/OldTown/MetaService.h"
#include "Game/Services/Content/Audio/IAudioService.h"
#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Content/Localization/TimerFormatter.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/StarterBoosters.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Interface/Windows/Payloads.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Lives/LivesService.h"
#include "Game/Services/Trade/Ads/Policies/RewardedAdsLimitationServices.h"
#include "Game/Services/Trade/Purchases/Contents/PackContentProvider.h"
#include "Game/Town/MetaService.h"
#include "Modules/Framework.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Memory/MemoryContextRoot.h"
#include "Modules/Windows/StateWindows.h"
#include "Modules/Windows/WindowsRegistration.h"
#include "Modules/Windows/WindowsService.h"

namespace Game::Gallery {

using namespace Velmora::Windows;
using ::Game::Services::Localization::LocalizationManager;

namespace {

class Listener : public Velmora::Logging::IGlobalLogger {
public:
    std::vector<std::string> problems;

    bool IsEnabled(Velmora::Logging::LogLevel level) const override { return level >= Velmora::Logging::LogLevel::Warning; }
    void Write(const Velmora::Logging::LogEntry& entry) override {
        if (!IsEnabled(entry.level)) return;
        problems.push_back(entry.Message());
        std::fprintf(stderr, "%s\n", problems.back().c_str());
    }
};

// A new file name for each stage, so that windows do not see each other's preferences.
std::filesystem::path UnusedFile() {
    static int count = 0;
    return std::filesystem::temp_directory_path() /
           ("quillbrook-gallery-" + std::to_string(getpid()) + "-" + std::to_string(++count));
}

}

struct WindowStage::Game {
    Listener log;
    std::filesystem::path file = UnusedFile();
    Engine::Files::Preferences preferences;
    Engine::Container container;
    Engine::TaskScope opening;

    explicit Game(Engine::Application& application)
        : preferences(file, application.frame.Errors()), opening(application.frame.Errors()) {}
    ~Game() {
        std::error_code ignored;
        std::filesystem::remove(file, ignored);
    }
};

WindowStage::WindowStage(Engine::Application& application, const std::function<void(Engine::Container&)>& change)
    : m_game(std::make_unique<Game>(application)) {
    Engine::Container& container = m_game->container;
    Engine::RegisterParts(application, container);
    container.Instance(m_game->preferences);
    container.Instance(m_game->log).As<Velmora::Logging::IGlobalLogger, Velmora::Logging::ILogger>();
    Velmora::Logging::InstallModuleLoggers(container);
    Velmora::InstallFramework(container);
    Flow::InstallRooms(container);
    InstallStandIns(container);
    if (change) change(container);
    auto& save = container.Get<::Game::Services::Saves::UserDataService>();
    m_game->opening.Run(save.Initialize());
    save.Data<Services::Saves::UserProgressData>().currentLevel = 11;
    save.Data<Services::Saves::UserProgressData>().coinsCount = 2450;
    save.Data<Services::Saves::StarterBoosterData>().magnetCardCount = 3;
    container.Get<::Game::Services::UiTokens::UiTokensService>().BeginActivity();
    container.Get<::Game::Services::Ads::RewardedAdsLimitationServices>().Initialize();
    auto& lives = container.Get<::Game::Services::Lives::LivesService>();
    lives.Initialize();
    container.Get<Town::IMetaService>().Initialize();
    m_game->opening.Run(container.Get<OldTown::MetaService>().InitializeAsync());
    m_game->opening.Run(
        [&icons = container.Get<::Game::Services::Catalogues::ShopContentItemIconProvider>()]() -> Engine::Task<> {
            co_await icons.InitializeAsync(false);
        });
    container.Get<::Game::Services::Purchases::PackContentProviderService>().Initialize();
    m_game->opening.Run(container.Get<::Game::Services::Catalogues::IAPStorageDataProvider>().Initialize());
    lives.TrySpendLife();
    container.Get<::Game::Services::Economy::RewardMultiplierCoinsTracker>().Track(50);
    m_game->preferences.SetText(LocalizationManager::LastSelectedLocalePpKey, application.texts.Locale());
    m_game->opening.Run(container.Get<LocalizationManager>().InitAsync());
    m_game->opening.Run(container.Get<::Game::Services::Localization::TimerFormatter>().InitializeAsync());
    m_game->opening.Run(container.Get<::Game::Services::Audio::IAudioService>().Initialize());
}

WindowStage::~WindowStage() = default;

Engine::Container& WindowStage::Services() { return m_game->container; }
const std::vector<std::string>& WindowStage::Problems() const { return m_game->log.problems; }

void WindowStage::Open(const WindowRegistrationId& id, AnyPayload payload) {
    Engine::Container& services = Services();
    const auto* registration = services.Get<WindowsRegistrationStorage>().TryGet(id);
    if (!registration) throw std::runtime_error("there is no window " + id.Id());
    services.Get<::Game::Services::Configuration::ApplicationConfig>().useNewUI = registration->look == "new";
    // Without a payload, these windows would close at once, so they get a sample payload.
    using namespace ::Game::Services::Windows;
    for (const auto& rewards : {GameWindowsNames::RewardsScreen, GameWindowsNames::PuzzleEventRewardScreen,
                                GameWindowsNames::WeekendRaceRewardPopup, GameWindowsNames::DiggingStageRewardPopup}) {
        if (!payload && id.Id().starts_with(rewards.id)) payload = SampleRewardsPayload();
    }
    if (!payload && id.Id().starts_with(GameWindowsNames::CascadeEventPopup.id)) payload = SampleCrownsPayload();
    if (!payload && id.Id().starts_with(GameWindowsNames::DecoyOfferPopup.id)) {
        payload = DecoyOfferPopupPayload{.timerSecondsLeft = 44 * 3600, .placement = "main", .eventId = "weekend"};
    }

    auto& windows = services.Get<StateWindows>();
    if (!windows.IsActive()) windows.StartActivity(services.Get<Velmora::Memory::MemoryContextRoot>().MemoryContext());
    if (registration->play) {
        m_game->opening.Run(registration->play(services));
    } else {
        m_game->opening.Run(payload ? windows.ShowAsync(id, std::move(payload)) : windows.ShowAsync(id));
    }
}

std::shared_ptr<WindowStage> MakeStage(Engine::Application& application) {
    application.templates.Create("Gallery/Stage", application.world.Root(), {{"look", "classic"}});
    return std::make_shared<WindowStage>(application);
}

std::vector<Scene> WindowScenes(Engine::Application& application) {
    // Creating a stage registers the windows and the types that their templates use.
    WindowStage all(application);
    std::vector<Scene> scenes;
    for (const auto& [id, registration] : all.Services().Get<WindowsRegistrationStorage>().All()) {
        // Dynamic windows get their template from the code that opens them.
        if (registration.isDynamic) continue;
        Scene scene{"Window/" + id, [id, look = registration.look](Engine::Application& to) -> std::shared_ptr<void> {
                        to.templates.Create("Gallery/Stage", to.world.Root(), {{"look", look}});
                        auto stage = std::make_shared<WindowStage>(to);
                        stage->Open(WindowRegistrationId(id));
                        return stage;
                    }};
        if (const auto* own = std::get_if<Velmora::Assets::AddressableAssetReference>(&*registration.reference)) {
            const std::string about = application.templates.About(own->address);
            scene.about = about.substr(0, (about + " ").find(". "));
        }
        scenes.push_back(std::move(scene));
    }
    return scenes;
}

}
