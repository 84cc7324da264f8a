#include "Game/Flow/PostBootSteps.h"

#include "Engine/Composition/ServiceTasks.h"
#include "Engine/Crypto/Hash.h"
#include "Game/Services/Connections/Analytics/Senders/UaAnalytics.h"
#include "Game/Services/Content/Catalogues/ShopContentItemIconProvider.h"
#include "Game/Services/Content/Levels/LevelAvailabilityService.h"
#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Content/Localization/LocaleCodes.h"
#include "Game/Services/Foundation/Configuration/IUiVariantConfig.h"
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
#include "Modules/User/UserService.h"
#include "Platform/Analytics/AppsflyerSdk.h"
#include "Platform/Analytics/FirebaseAnalyticsSdk.h"
#include "Platform/CrashReports/CrashReporter.h"
#include "Platform/Device/Device.h"

namespace Game::Flow {

using namespace Services;
using Engine::CancellationToken;
using Engine::Container;
using Engine::Task;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::BootstrapService;
using Velmora::Boot::InitializeResult;
using Velmora::Boot::IPostBootStep;

namespace {

// Reports and statistics know the player by the same id: that of the account, or one that this installation has made up until
// somebody signs in.
void NameThePlayer(Container& c) {
    constexpr const char* LocalUserId = "LocalUserID";
    const auto& device = c.Get<Platform::Device>();
    auto& reports = c.Get<Platform::CrashReporter>();
    reports.SetCustomKey("region", "unknown");
    reports.SetCustomKey("language", Localization::LocaleCodes::OfDeviceLanguage(device.language));
    reports.SetCustomKey("app_version", device.applicationVersion);
    reports.SetCustomKey("platform", device.platform);

    auto& preferences = c.Get<Storage::PlayerPrefsStorage>();
    const auto& account = c.Get<Velmora::User::UserService>().Account();
    std::string userId = account && account->userId != 0 ? std::to_string(account->userId) : std::string();
    if (userId.empty()) userId = preferences.Load<std::string>(LocalUserId);
    if (userId.empty()) userId = Engine::Crypto::NewGuid();
    reports.SetUserId(userId);
    c.Get<Platform::FirebaseAnalyticsSdk>().SetUserId(userId);
    preferences.Save(LocalUserId, userId);
}

// What the backend tells at the start. The game begins with what the device knows, and asks beside it: when it is ready, and
// whenever the player has signed in, because there may be no network before.
class BackendNewsStep : public IPostBootStep, Engine::ServiceUser {
public:
    explicit BackendNewsStep(Container& services) : ServiceUser(services), m_asking(services) {}

    std::string_view StepName() const override { return "BackendNewsStep"; }
    Task<InitializeResult> InitializeAsync(CancellationToken) override {
        m_loggedIn = Get<Velmora::Login::LoginStatusDispatcher>().LoggedIn.Subscribe([this](const auto& result) {
            if (result.result == Velmora::Login::AuthResult::Success) m_asking.Run(AskAsync());
        });
        m_asking.Run(AskAsync());
        co_return InitializeResult::Success;
    }

private:
    // What has been answered already is not asked again.
    Task<> AskAsync() {
        NameThePlayer(Services());
        co_await Get<Time::IServerTimeProvider>().UpdateServerTimeOrReturnAsync();
        const auto& levels = Get<Levels::LevelAvailabilityService>();
        const bool hadNone = levels.IsMaxLevelReached();
        co_await Get<Levels::LevelProvider>().DownloadLevelMapAsync();
        if (hadNone && !levels.IsMaxLevelReached()) {
            Get<Velmora::Layers::LayerCommunicatorService>().Send(LayerCommunication::UpdatePlayButtonStateEvent());
        }
    }

    Engine::ServiceTasks m_asking;
    Engine::Subscription m_loggedIn;
};

// Tells the statistics by which id the attribution knows this installation. That may take a minute, and nobody waits for it.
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

// The last steps in their order, whatever room they come from: a window that holds up the start has sounds, and reports know
// who plays. Those that are not named here come after them.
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
        const bool hasWon = c.Get<Saves::UserDataService>().Data<Services::Saves::UserProgressData>().currentLevel > 0;
        if (hasWon) c.Get<Analytics::UaAnalytics>().SuppressFinishLevelOne();
        co_return;
    });
    AddCallStep<IPostBootStep>(container, "CrashlyticsPostBootStep", [](Container& c, CancellationToken) -> Task<> {
        NameThePlayer(c);
        co_return;
    });
    Register<AppsflyerIdUserPropertyStep, IPostBootStep>(container);
    AddCallStep<IPostBootStep>(container, "GameIapPurchasePostBootStep", [](Container& c, CancellationToken) -> Task<> {
        c.Get<ShopAnalytics::PurchaseEventDeduplicator>().Initialize();
        // Whoever gives what was bought listens before the store delivers.
        c.Get<Purchases::IPurchaseOrchestrator>().Initialize();
        auto connecting = c.Get<Purchases::StorePurchaseService>().Initialize();
        co_await connecting.Settled();
        // One plays without a shop.
        if (connecting.Error()) c.Get<Velmora::Logging::IGlobalLogger>().Error(connecting.Error(), "The store is closed");
    });
    AddCallStep<IPostBootStep>(container, "ShopServicesInitializationStep",
                               [](Container& c, CancellationToken token) -> Task<> {
                                   co_await c.Get<Catalogues::ShopContentItemIconProvider>().InitializeAsync(
                                       c.Get<Configuration::IUiVariantConfig>().UseNewUI(), std::move(token));
                               });
    Register<BackendNewsStep, IPostBootStep>(container);
}

}
