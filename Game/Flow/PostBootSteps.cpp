#include "Game/Flow/PostBootSteps.h"

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Crypto/Hash.h"
#include "Game/Services/Connections/Analytics/Senders/UaAnalytics.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Content/Localization/LocaleCodes.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
#include "Game/Services/Foundation/InternetReachability/IServerReachabilityProvider.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Storage/PlayerPrefsStorage.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Services/Interface/LayerCommunication/Events.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/Orders/StorePurchaseService.h"
#include "Game/Services/Trade/ShopAnalytics/PurchaseEventDeduplicator.h"
#include "Modules/Boot/BootstrapService.h"
#include "Modules/Boot/CallStep.h"
#include "Modules/Layers/LayerCommunicatorService.h"
#include "Modules/Login/LoginStatusDispatcher.h"
#include "Modules/Segmentation/RemoteSegmentationService.h"
#include "Modules/User/UserService.h"
#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Platform/CrashReports/CrashReporter.h"
#include "Platform/Device/Device.h"

namespace Game::Flow {

using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::BootstrapService;
using Velmora::Boot::InitializeResult;
using Velmora::Boot::IPostBootStep;

namespace {

// Gives crash reports and analytics the same id for the player: the id of the account, or a random one until the player
// signs in.
class ReportedPlayer : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Start() {
        const auto& device = Get<Platform::Device>();
        m_reports.SetCustomKey("region", "unknown");
        m_reports.SetCustomKey("language", Services::Localization::LocaleCodes::OfDeviceLanguage(device.language));
        m_reports.SetCustomKey("app_version", device.applicationVersion);
        m_reports.SetCustomKey("platform", device.platform);
        m_loggedIn = Get<Velmora::Login::LoginStatusDispatcher>().LoggedIn.Subscribe([this](const auto& result) {
            if (result.result == Velmora::Login::AuthResult::Success) SetUserId();
        });
        SetUserId();
    }

private:
    void SetUserId() {
        constexpr const char* LocalUserId = "LocalUserID";
        auto& preferences = Get<Services::Storage::PlayerPrefsStorage>();
        const auto& account = Get<Velmora::User::UserService>().Account();
        std::string userId = account && account->userId != 0 ? std::to_string(account->userId) : std::string();
        if (userId.empty()) userId = preferences.Load<std::string>(LocalUserId);
        if (userId.empty()) userId = Engine::Crypto::NewGuid();
        m_reports.SetUserId(userId);
        Get<Platform::FirebaseAnalyticsSdk>().SetUserId(userId);
        preferences.Save(LocalUserId, userId);
    }

    Platform::CrashReporter& m_reports = Get();
    Engine::Subscription m_loggedIn;
};

// Gets the time and the list of levels from the backend, without delaying the start.
class BackendNewsStep : public IPostBootStep, Engine::ServiceUser {
public:
    explicit BackendNewsStep(Container& services) : ServiceUser(services), m_work(services) {}

    std::string_view StepName() const override { return "BackendNewsStep"; }
    Task<InitializeResult> InitializeAsync(CancellationToken) override {
        // A new configuration may select another list of levels for this player.
        m_configured = Get<Velmora::Segmentation::RemoteSegmentationService>().ConfigUpdated.Subscribe(
            [this](const auto&) { m_work.Run(UpdateLevels()); });
        m_work.Run([this]() -> Task<> {
            co_await UpdateServerTime();
            co_await UpdateLevels();
        });
        co_return InitializeResult::Success;
    }

private:
    // Requests the time every few seconds until the backend answers, and at once when the device goes online.
    // UpdateServerTimeOrReturnAsync sends no request while the device reports that it is offline. Some devices always
    // report this, even when they are online. On these devices, IsServerReachable requests the time instead.
    Task<> UpdateServerTime() {
        constexpr double FirstDelay = 1, LongestDelay = 5;
        auto& time = Get<Services::Time::IServerTimeProvider>();
        auto& server = Get<Services::InternetReachability::IServerReachabilityProvider>();
        const auto& internet = Get<Services::InternetReachability::InternetReachabilityPollingService>();
        auto& frame = Get<Engine::Frame>();
        double delay = FirstDelay;
        while (!co_await time.UpdateServerTimeOrReturnAsync() && !co_await server.IsServerReachable()) {
            const double next = frame.Time() + std::exchange(delay, LongestDelay);
            const bool wasOnline = internet.IsReachable();
            co_await frame.Until([&] { return frame.Time() >= next || (!wasOnline && internet.IsReachable()); });
        }
    }

    // If the player had finished all levels and there are new ones now, the main screen shows "Play" instead of "Coming
    // soon".
    Task<> UpdateLevels() {
        auto& availability = Get<Services::Levels::LevelAvailabilityService>();
        auto& levels = Get<Services::Levels::LevelProvider>();
        const bool hadNone = availability.IsMaxLevelReached();
        co_await levels.DownloadLevelMapAsync();
        if (!hadNone || availability.IsMaxLevelReached()) co_return;
        co_await levels.DownloadNextLevelsAsync(
            Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel);
        if (!(co_await availability.LoadActualLevelInfoAsync()).level) co_return;
        Get<Velmora::Layers::LayerCommunicatorService>().Send(Services::LayerCommunication::UpdatePlayButtonStateEvent());
    }

    Engine::ServiceTasks m_work;
    Engine::Subscription m_configured;
};

// Runs in the background, because the id can take more than a minute to arrive.
class AppsflyerIdUserPropertyStep : public IPostBootStep, Engine::ServiceUser {
public:
    explicit AppsflyerIdUserPropertyStep(Container& services)
        : ServiceUser(services), m_waiting(Get<Engine::Frame>().Errors()) {}

    std::string_view StepName() const override { return "AppsflyerIdUserPropertyStep"; }
    Task<InitializeResult> InitializeAsync(CancellationToken) override {
        m_waiting.Run(SetUserPropertyWhenReadyAsync());
        co_return InitializeResult::Success;
    }

private:
    Task<> SetUserPropertyWhenReadyAsync() {
        const auto& appsflyer = Get<Platform::AppsflyerSdk>();
        auto& logger = Get<Velmora::Logging::IGlobalLogger>();
        std::string id = appsflyer.GetAppsFlyerId();
        for (int seconds = 0; id.empty() && seconds < MaxWaitTime; ++seconds) {
            co_await Get<Engine::Frame>().Seconds(1);
            id = appsflyer.GetAppsFlyerId();
        }
        if (id.empty()) {
            logger.Warning("[AppsflyerId] appsflyer id is still empty after '{0}'s", MaxWaitTime);
        } else if (id.size() > MaxUserPropertyValueLength) {
            logger.Error("[AppsflyerId] appsflyer id length '{0}' exceeds firebase limit '{1}'", id.size(),
                         MaxUserPropertyValueLength);
        } else {
            Get<Platform::FirebaseAnalyticsSdk>().SetUserProperty("appsflyer_id", id);
        }
    }

    static constexpr int MaxWaitTime = 90;
    static constexpr size_t MaxUserPropertyValueLength = 36;
    Engine::TaskScope m_waiting;
};

// Sounds are initialised early, because later steps may open windows, which play sounds. Steps that are not listed here
// run last.
constexpr std::string_view Order[] = {
    "AppChargeInitPostBootStep",
    "AudioManagerInitializer",
    "AdsSettingsUpdateStep",
    "PayerRvLimitInitializationStep",
    "AdSettingsInitializationStep",
    "NoInternetStep",
    "GameplayNotificationsStep",
    "InitializeTimerFormattersStep",
    "AnrWatchdogPostBoot",
    "CloudSaveWinSyncListener",
    "CloudSavePurchaseSyncListener",
    "FirebaseIdWarmupStep",
    "UaAnalyticsInitStep",
    "IdfaAnalytics",
    "CrashlyticsPostBootStep",
    "AppsflyerIdUserPropertyStep",
    "GameIapPurchasePostBootStep",
    "RewardedAdsLimitationInitializationStep",
    "CoinAwardStartupFlushStep",
    "InfiniteLivesAwardStartupStep",
    "ShopServicesInitializationStep",
    "StarterBoosterProvisionStep",
    "UpdateAppStep",
    "LivesSystemStep",
    "PiggyBankViewsInitializationStep",
    "CheatsInitializeStep",
    "QuickCheatsOverlayInitializer",
};

std::unique_ptr<BootstrapService> MakeBootstrapService(Container& c) {
    auto last = c.All<IPostBootStep>();
    std::ranges::stable_sort(last, {}, [](const IPostBootStep* step) { return std::ranges::find(Order, step->StepName()); });
    return std::make_unique<BootstrapService>(c.All<Velmora::Boot::IPreBootStep>(), c.All<Velmora::Boot::IBootStep>(),
                                              std::move(last), Velmora::Boot::BootstrapSettings(), c.Get<Engine::Frame>(),
                                              c.Get<Velmora::Logging::IGlobalLogger>());
}

}

void InstallPostBootSteps(Container& container) {
    container.Single<BootstrapService>(MakeBootstrapService);
    AddCallStep<IPostBootStep>(container, "UaAnalyticsInitStep", [](Container& c, CancellationToken) -> Task<> {
        const bool hasWon =
            c.Get<Services::Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel > 0;
        if (hasWon) c.Get<Services::Analytics::UaAnalytics>().SuppressFinishLevelOne();
        co_return;
    });
    Register<ReportedPlayer>(container);
    AddCallStep<IPostBootStep>(container, "CrashlyticsPostBootStep", [](Container& c, CancellationToken) -> Task<> {
        c.Get<ReportedPlayer>().Start();
        co_return;
    });
    Register<AppsflyerIdUserPropertyStep, IPostBootStep>(container);
    AddCallStep<IPostBootStep>(container, "GameIapPurchasePostBootStep", [](Container& c, CancellationToken) -> Task<> {
        c.Get<Services::ShopAnalytics::PurchaseEventDeduplicator>().Initialize();
        // The orchestrator must listen before the store delivers purchases.
        c.Get<Services::Purchases::IPurchaseOrchestrator>().Initialize();
        auto connecting = c.Get<Services::Purchases::StorePurchaseService>().Initialize();
        co_await connecting.Settled();
        // The game works without the store.
        if (connecting.Error())
            c.Get<Velmora::Logging::IGlobalLogger>().Error(connecting.Error(), "Could not connect to the store");
    });
    AddCallStep<IPostBootStep>(container, "ShopServicesInitializationStep",
                               [](Container& c, CancellationToken token) -> Task<> {
                                   const bool useNewUI = c.Get<Services::Configuration::IUiVariantConfig>().UseNewUI();
                                   auto& icons = c.Get<Services::Catalogues::ShopContentItemIconProvider>();
                                   if (!co_await icons.InitializeAsync(useNewUI, std::move(token))) {
                                       throw std::runtime_error("The icons of the shop could not be loaded");
                                   }
                               });
    Register<BackendNewsStep, IPostBootStep>(container);
}

}
