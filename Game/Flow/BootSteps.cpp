#include "Game/Flow/BootSteps.h"

#include <ranges>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Objects/WorldService.h"
#include "Game/Flow/GameRootTree.h"
#include "Game/Services/Connections/Analytics/Senders/DownloadAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/GamePlayLoginAnalytics.h"
#include "Game/Services/Connections/Analytics/Senders/LevelCountAnalytics.h"
#include "Game/Services/Connections/Device/AppsflyerUserIdSyncStep.h"
#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Content/Catalogues/RewardPrefabCatalogProvider.h"
#include "Game/Services/Content/Levels/Content/AddressablesLoadPathReplacer.h"
#include "Game/Services/Content/Levels/Content/BackendFilesLoader.h"
#include "Game/Services/Content/Levels/Content/ContentFormatMigrator.h"
#include "Game/Services/Content/Levels/Content/ContentServer.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Content/Localization/LocalizationManager.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/SegmentationUpdatePolicyRunner.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/CoreUserDataService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"
#include "Game/Services/Foundation/Time/TimerHandler.h"
#include "Game/Services/Interface/LiveOps/ICascadeEventService.h"
#include "Game/Services/Interface/LiveOps/LiveOpsInitializerStep.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"
#include "Game/Services/Player/Login/LoginFlowService.h"
#include "Game/Services/Trade/Ads/GameplayAdsStep.h"
#include "Game/Services/Trade/Purchases/Contents/PackContentProvider.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"
#include "Game/Services/Trade/Purchases/Orders/TransactionsData.h"
#include "Game/Session/MainFlow.h"
#include "Game/Town/MetaService.h"
#include "Modules/Analytics/IInHouseAnalyticsInitializer.h"
#include "Modules/AssetService/AssetServiceClient.h"
#include "Modules/Attribution/AppsflyerService.h"
#include "Modules/Boot/BackgroundProcessorStep.h"
#include "Modules/Boot/ParallelProcessorStep.h"
#include "Modules/FeatureAssets/FeatureAssetCatalog.h"
#include "Modules/Input/TouchService.h"
#include "Modules/Input/VibrationService.h"
#include "Modules/NetworkQuality/NetworkQualityService.h"
#include "Modules/Privacy/ConsentService.h"
#include "Modules/Segmentation/ConfigBackgroundUpdateInfoProvider.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"
#include "Modules/Sessions/SessionService.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Platform/Device/UrlOpener.h"
#include "Platform/SignIn/FacebookSdk.h"

namespace Game::Flow {

using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;
using Velmora::Boot::IBootStep;
using Velmora::Boot::InitializeResult;
using Velmora::Logging::IGlobalLogger;

namespace {

enum class OnFailure : uint8_t { Stop, GoOn, RetryAndGoOn };

// A row in the tables below. The steps run in the order of the rows, except in `Parallel`.
struct Step {
    std::string_view name;
    OnFailure onFailure;
    Task<> (*run)(Container& c, CancellationToken token);
};

class TableStep : public IBootStep {
public:
    TableStep(const Step& step, Container& container) : m_step(step), m_container(container) {}
    std::string_view StepName() const override { return m_step.name; }
    bool IsAvailableRetry() const override { return m_step.onFailure == OnFailure::RetryAndGoOn; }
    bool IsSkippable() const override { return m_step.onFailure != OnFailure::Stop; }
    Task<InitializeResult> InitializeAsync(CancellationToken token) override {
        try {
            co_await m_step.run(m_container, std::move(token));
        } catch (const std::exception& error) {
            m_container.Get<IGlobalLogger>().Error(error, "[BootSteps] {0} failed", m_step.name);
            co_return IsSkippable() ? InitializeResult::InternalError : InitializeResult::CriticalError;
        }
        co_return InitializeResult::Success;
    }

private:
    const Step& m_step;
    Container& m_container;
};

constexpr Step BeforeTheNetwork[] = {
    {"GameRootTreeBootStep", OnFailure::Stop,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<GameRootTreeLauncher>().Start();
         co_return;
     }},
    {"AddressablesBootStep", OnFailure::Stop,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Services::Levels::Content::AddressablesLoadPathReplacer>().Initialize();
         co_return;
     }},
    {"LegacyContentTransferStep", OnFailure::Stop,
     [](Container& c, CancellationToken) {
         return c.Get<Services::Levels::Content::ContentFormatMigrator>().RunInitialContentMigrationAsync();
     }},
    {"TouchInitializeStep", OnFailure::Stop,
     [](Container& c, CancellationToken token) -> Task<> {
         if (!co_await c.Get<Velmora::Input::ITouchService>().Initialize(std::move(token))) {
             throw std::runtime_error("touch input could not be initialized");
         }
         // Creating a WorldService makes the service available to components that are created from XML templates.
         c.Get<Engine::WorldService<Velmora::Input::IVibrationService>>();
         c.Get<Engine::WorldService<Platform::UrlOpener>>();
     }},
    {"SessionStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Velmora::Sessions::SessionService>().Initialize();
         co_return;
     }},
    {"ConsentStep", OnFailure::GoOn,
     [](Container& c, CancellationToken token) -> Task<> {
         co_await c.Get<Velmora::Privacy::IConsentService>().TryShow(false, std::move(token));
     }},
};

constexpr Step Parallel[] = {
    {"FacebookInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         auto& facebook = c.Get<Platform::FacebookSdk>();
         if (!facebook.IsInitialized()) {
             Engine::TaskSource<> hasTried;
             facebook.Init([hasTried]() mutable { hasTried.SetValue(); });
             co_await hasTried.Wait();
         }
         if (!facebook.IsInitialized()) throw std::runtime_error("Failed to initialize the Facebook SDK");
         facebook.ActivateApp();
     }},
    {"FirebaseInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         if (!co_await c.Get<Platform::FirebaseAnalyticsSdk>().CheckDependenciesAsync()) {
             throw std::runtime_error("Could not resolve all Firebase dependencies");
         }
     }},
    {"AppsflyerInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Velmora::Attribution::AppsflyerService>().Init();
         co_return;
     }},
    {"GameplayRemoteConfigInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Services::Configuration::RemoteConfigUpdateSource>();
         co_await c.Get<Velmora::Segmentation::RemoteSegmentationService>().Initialize();
     }},
};

void StartAnalytics(Container& c) {
    c.Get<Velmora::Analytics::IInHouseAnalyticsInitializer>().Initialize(
        {.appsflyerId = c.Get<Platform::AppsflyerSdk>().GetAppsFlyerId(),
         .sessionId = c.Get<Velmora::Sessions::SessionService>().SessionNumber()});
}

constexpr Step Opened[] = {
    {"CustomAnalyticsStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         StartAnalytics(c);
         c.Get<Services::Analytics::GamePlayLoginAnalytics>().SendAppOpenEvent();
         c.Get<Services::Analytics::DownloadAnalytics>();
         c.Get<Services::Analytics::LevelCountAnalytics>();
         co_return;
     }},
};

// The first start waits for these steps, because a new player needs the configuration that the backend chooses. It
// waits for five seconds at most. Later starts use the cached configuration, and the steps run in the background.
constexpr Step Background[] = {
    {"LoginStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         co_await c.Get<Services::Login::LoginFlowService>().ExecuteStartupLoginFlowAsync({});
     }},
    {"GameplayRemoteConfigsFetchStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         co_await c.Get<Services::Configuration::SegmentationUpdatePolicyRunner>().FollowSignIns();
     }},
};

// Deletes the downloaded levels of other languages, and the levels that the player has already won.
Task<> DeleteUnusedContent(Container& c, CancellationToken) {
    const auto& locales = c.Get<Services::Localization::LocalizationManager>();
    auto& files = c.Get<Services::Levels::Content::BackendFilesLoader>();
    const std::string selected = locales.SelectedLocaleCode();
    for (const auto& locale : locales.AvailableLocaleCodes()) {
        if (!Services::Texts::EqualIgnoringCase(locale.code, selected)) {
            co_await files.DeleteAllDownloadedFilesByLocale(locale.code);
            continue;
        }
        std::vector<std::string> passed;
        const auto level = static_cast<size_t>(
            std::max(0, c.Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel));
        for (const auto& entry : c.Get<Services::Levels::LevelProvider>().BasicMapLevels() | std::views::take(level)) {
            passed.push_back(entry.id + ".assetbundle");
        }
        if (!passed.empty()) co_await files.DeleteDownloadedFilesByLocale(locale.code, std::move(passed));
    }
}

// Registers the assets that features download, with their keys on the server.
Task<> PrepareDynamicAssets(Container& c, CancellationToken) {
    for (const auto& [feature, variant, key] : c.Get<Services::Configuration::DynamicAssetsConfig>().assets) {
        const Velmora::FeatureAssets::FeatureAssetCatalogEntry entry{feature, variant, key};
        if (!c.Get<Velmora::FeatureAssets::FeatureAssetCatalog>().TryRegister(entry)) {
            throw std::runtime_error("Failed to register dynamic asset. Feature-Variant duplication: " + entry.ToString());
        }
    }
    // These assets are on the same server as the levels.
    c.Get<Velmora::AssetService::AssetServiceClient>().Initialize(
        c.Get<Services::Levels::Content::ContentServer>().GetBaseDownloadUrl(""));
    co_return;
}

constexpr Step WithTheSave[] = {
    {"LocalizationInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken token) {
         return c.Get<Services::Localization::LocalizationManager>().InitAsync(std::move(token));
     }},
    {"GameplayUserStep", OnFailure::Stop,
     [](Container& c, CancellationToken) -> Task<> {
         co_await c.Get<Services::Saves::CoreUserDataService>().Load();
         co_await c.Get<Services::Saves::UserDataService>().Initialize();
         co_await c.Get<Services::Levels::Progress::LevelSaveProgressService>().InitializeAsync();
         co_await c.Get<Services::Purchases::GivenOrders>().InitializeAsync();
         // The login event contains the id of the account, so it waits for the sign-in, a step in `Background`. After
         // five seconds, it is sent in any case.
         c.Get<Velmora::Boot::BackgroundLoadingProvider>().CallWhenDone(
             [&c] { c.Get<Services::Analytics::GamePlayLoginAnalytics>().SendAppLoginEvent(); });
     }},
};

Task<> StartTimers(Container& c, CancellationToken) {
    c.Get<Services::Time::TimerHandler>();
    co_return;
}

constexpr Step AfterTheSave[] = {
    {"GameplayAdsStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         if (auto* ads = c.Try<Services::Ads::GameplayAdsStep>()) co_await ads->InitializeAsync();
     }},
    {"LevelSystemInitStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) {
         return c.Get<Services::Levels::LevelProvider>().InitAsync(
             c.Get<Services::Localization::LocalizationManager>().SelectedLocaleCode());
     }},
    {"DeleteUnusedContentStep", OnFailure::GoOn, DeleteUnusedContent},
    {"PackContentSearchersInitializeStep", OnFailure::Stop,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Services::Purchases::PackContentProviderService>().Initialize();
         co_return;
     }},
    {"GameplayIAPStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         auto loading = c.Get<Services::Purchases::IAPTransactionsRepository>().InitializeAsync();
         co_await loading.Settled();
         co_await c.Get<Services::Catalogues::IAPStorageDataProvider>().Initialize();
         c.Get<Services::Catalogues::IapFeedback::RewardPrefabCatalogProvider>().Initialize();
         loading.Take();  // An error comes last, because the shop also works without this record.
     }},
    {"FontsBootStep", OnFailure::RetryAndGoOn,
     [](Container& c, CancellationToken token) {
         return c.Get<Services::Localization::IRemoteFontsService>().EnsureLoadedAsync(std::move(token));
     }},
    {"TimeInitializerStep", OnFailure::Stop, StartTimers},
    {"DynamicAssetsStep", OnFailure::GoOn, PrepareDynamicAssets},
    {"LiveOpsInitializerStep", OnFailure::GoOn,
     [](Container& c, CancellationToken token) -> Task<> {
         co_await c.Get<Services::LiveOps::LiveOpsInitializerStep>().InitializeAsync(std::move(token));
     }},
    {"CascadeEventsInitializeStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         auto* events = c.Try<Services::LiveOps::ICascadeEventService>();
         if (!events) co_return;
         events->InitializeService(co_await c.Get<Services::Levels::LevelAvailabilityService>().HasProgressInActualLevel());
     }},
    {"RewardsBufferStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) {
         return c.Get<Services::RewardsBuffer::RewardsBufferService>().InitializeAsync();
     }},
    {"MainFlowStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Services::Catalogues::MainFlow::RewardPrefabCatalogProvider>().Initialize();
         c.Get<Session::MainFlowPopupsOrchestrator>().Initialize();
         co_return;
     }},
    {"UiTokensBootStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Services::UiTokens::UiTokensService>().BeginActivity();
         co_return;
     }},
    // This step does nothing, because MenuHook starts the old town. The table only contains the step so that the log
    // lists it.
    {"MetaOldInitializerStep", OnFailure::GoOn, [](Container&, CancellationToken) -> Task<> { co_return; }},
    {"MetaInitializerStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Town::IMetaService>().Initialize();
         co_return;
     }},
};

Task<> FetchRemoteConfigs(Container& c, CancellationToken token) {
    if (!c.Get<Velmora::User::UserService>().IsAuthorized()) co_return;
    auto& updates = c.Get<Velmora::Segmentation::ConfigBackgroundUpdateInfoProvider>();
    auto& loading = c.Get<Velmora::Boot::BackgroundLoadingProvider>();
    if (loading.IsBackgroundLoading()) updates.SetConfigUpdateState(false);
    const auto left = loading.StateSwitchedToBackground.Subscribe([&updates] { updates.SetConfigUpdateState(false); });
    const int32_t timeout = co_await c.Get<Velmora::NetworkQuality::NetworkQualityService>().GetRecommendedTimeout();
    co_await c.Get<Velmora::Segmentation::RemoteSegmentationService>().Fetch({}, {.timeoutSeconds = timeout},
                                                                             std::move(token));
}

// The game does not run these steps, because the tables above have replacements for them. Tests add them with
// AddUnusedBootStep.
constexpr Step Spare[] = {
    {"AnalyticsStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         StartAnalytics(c);
         co_return;
     }},
    {"IdfaStep", OnFailure::GoOn, [](Container&, CancellationToken) -> Task<> { co_return; }},
    {"UserStep", OnFailure::GoOn,
     [](Container& c, CancellationToken) -> Task<> {
         c.Get<Services::Analytics::GamePlayLoginAnalytics>().SendAppLoginEvent();
         co_await c.Get<Services::Saves::CoreUserDataService>().Load();
     }},
    {"RemoteConfigsFetchStep", OnFailure::GoOn, FetchRemoteConfigs},
    {"TimeInitializer", OnFailure::Stop, StartTimers},
};

struct Groups {
    std::vector<std::unique_ptr<IBootStep>> owned;

    std::vector<IBootStep*> Make(std::span<const Step> steps, Container& container) {
        std::vector<IBootStep*> made;
        for (const Step& step : steps) {
            made.push_back(owned.emplace_back(std::make_unique<TableStep>(step, container)).get());
        }
        return made;
    }
};

void Add(Container& container, std::span<const Step> steps) {
    for (const Step& step : steps) {
        container.Single<TableStep>([&step](Container& c) { return std::make_unique<TableStep>(step, c); }).As<IBootStep>();
    }
}

}

Task<> ApplyNewConfigurationAsync(Container& container) {
    for (const auto& [feature, variant, key] : container.Get<Services::Configuration::DynamicAssetsConfig>().assets) {
        container.Get<Velmora::FeatureAssets::FeatureAssetCatalog>().Register({feature, variant, key});
    }
    co_await container.Get<Services::LiveOps::LiveOpsInitializerStep>().InitializeAsync({});
}

void AddUnusedBootStep(Container& container, std::string_view name) {
    const auto* step = std::ranges::find(Spare, name, &Step::name);
    if (step == std::end(Spare)) throw std::logic_error("there is no step " + std::string(name));
    Add(container, std::span(step, 1));
}

void InstallBootSteps(Container& container) {
    Register<Groups>(container);
    Add(container, BeforeTheNetwork);
    container
        .Single<Velmora::Boot::ParallelProcessorStep>([](Container& c) {
            return std::make_unique<Velmora::Boot::ParallelProcessorStep>(
                c.Get<Groups>().Make(Parallel, c), c.Get<IGlobalLogger>(), c.Get<Engine::Frame>().Errors());
        })
        .As<IBootStep, Engine::Activity>();
    Add(container, Opened);
    container
        .Single<Velmora::Boot::BackgroundProcessorStep>([](Container& c) {
            return std::make_unique<Velmora::Boot::BackgroundProcessorStep>(
                c.Get<Velmora::Boot::BackgroundLoadingProvider>(), c.Get<Groups>().Make(Background, c),
                c.Get<Engine::Frame>(), c.Get<IGlobalLogger>(),
                [&c] { return c.Get<Velmora::Sessions::SessionService>().SessionNumber() > 1; });
        })
        .As<IBootStep, Engine::Activity>();
    Add(container, WithTheSave);
    container.Single<IBootStep>([](Container& c) -> std::shared_ptr<IBootStep> {
        return {&c.Get<Services::Device::AppsflyerUserIdSyncStep>(), [](IBootStep*) {}};
    });
    Add(container, AfterTheSave);
}

}
