#include "Game/Services/Player/Economy/EconomyInstaller.h"

#include "Game/Services/Content/Levels/Progress/LevelSaveProgressService.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Rewards/RewardService.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Storage/StorageInstaller.h"
#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Player/Economy/LevelRefund.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"
#include "Game/Services/Player/Economy/RewardProcessors.h"
#include "Game/Services/Player/Economy/RewardsAppliers.h"
#include "Game/Services/Player/Lives/ILivesState.h"
#include "Game/Services/Trade/Ads/AdsInstaller.h"
#include "Game/Services/Trade/Purchases/Contents/PackContentProvider.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/Purchases/PurchasesInstaller.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Economy {

using namespace Ads;
using namespace Boosters;
using namespace Rewards;
using namespace RewardsBuffer;
using Analytics::IItemsAnalyticsService;
using Engine::Container;
using Inventory::InventoryService;
using Saves::UserDataService;
using Time::IServerTimeProvider;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::IPostBootStep;
using Velmora::Lifecycle::ApplicationEventsInvoker;
using Velmora::Logging::IGlobalLogger;

// Earlier versions set the flag `pendingCoins` when a level was won, and added the coins later. If the app was closed
// in between, the coins are added here.
static void CreditPendingLevel(Container& c) {
    auto& save = c.Get<UserDataService>();
    if (std::exchange(save.Data<Saves::ShopData>().pendingCoins, 0) < 1) return;
    c.Get<CurrencyService>().Add(
        Inventory::InventoryElements::Coins,
        {.amount = c.Get<Configuration::SoftCurrencyConfig>().levelReward, .source = "level_win", .placement = "win"});
    save.SavePlayerData();
}

static void InstallCurrencies(Container& container) {
    Register<InventoryService>(container);
    Register<CurrencyService>(container);
    Register<CoinAwardService>(container);
    AddCallStep<IPostBootStep>(container, "CoinAwardStartupFlushStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   CreditPendingLevel(c);
                                   c.Get<CoinAwardService>().FlushPending();
                                   c.Get<CoinAwardService>().BeginListening();
                                   co_return;
                               });
    container.Single<ItemPriceProvider>([](Container& c) {
        return std::make_unique<ItemPriceProvider>(c.Get<Configuration::SoftCurrencyConfig>(),
                                                   c.Get<Levels::Progress::LevelSaveProgressService>().Data());
    });
    Register<CurrencyAvailabilityProvider, TopBar::IHoodCounterAvailabilityProvider>(container);
}

static void InstallLevelRewards(Container& container) {
    Register<PaidRestoreStockService>(container);
    Engine::Register<LevelRefund>(container);
    Register<RewardMultiplierCoinsTracker>(container);
    Register<LevelRewardMultiplierProvider>(container);
}

static void InstallBoosters(Container& container) {
    Register<StarterBoosterService, Core::IStarterBoosterService>(container);
    Register<StarterBoosterProvisionService>(container);
    AddCallStep<IPostBootStep>(container, "StarterBoosterProvisionStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<StarterBoosterProvisionService>().TryProvisionAll();
                                   co_return;
                               });
    container.Single<BoosterService>([](Container& c) {
        const BoosterService::Market market{.amounts = c.Get<Configuration::BoosterConfig>(),
                                            .prices = c.Get<ItemPriceProvider>(),
                                            .coins = c.Get<CurrencyAvailabilityProvider>(),
                                            .adLimits = c.Get<RewardedAdsLimitationServices>(),
                                            .payerAdLimits = c.Get<IPayerRvLimitPolicyService>()};
        return std::make_unique<BoosterService>(market, c.Get<UserDataService>(), c.Get<IRewardService>(),
                                                c.Get<IItemsAnalyticsService>());
    });
}

static void InstallRewards(Container& container) {
    Register<CoinsRewardProcessor, IRewardProcessor>(container);
    Register<InventoryRewardProcessor, IRewardProcessor>(container);
    Register<NoAdsRewardProcessor, IRewardProcessor>(container);
    Register<RewardService, IRewardService>(container);
}

static void InstallRewardsBuffer(Container& container) {
    Register<CoinsRewardsApplier, RewardsApplier>(container);
    Register<StarsRewardsApplier, RewardsApplier>(container);
    container.Single<RewardsDataLoader>([](Container& c) {
        return std::make_unique<RewardsDataLoader>(c.Get<Storage::IStorageService>(), c.Get<IGlobalLogger>(),
                                                   Storage::ToCrashReports(c));
    });
    Register<RewardsDataStorage, Storage::IUnsavedChanges, Deletion::IDeletionDataListener>(container);
    container.Single<RewardsBufferService>([](Container& c) {
        return std::make_unique<RewardsBufferService>(
            c.Get<RewardsDataStorage>(), c.Get<UserDataService>(), c.Get<IRewardService>(),
            [&c] { return c.All<RewardsApplier>(); }, c.Get<ApplicationEventsInvoker>(), c.Get<IGlobalLogger>());
    });
}

static void InstallConditions(Container& container) {
    container.Single<Conditions::ConditionsChecker>([](Container& c) {
        return std::make_unique<Conditions::ConditionsChecker>(
            c.Get<UserDataService>().Data<Saves::UserProgressData>(), c.Get<Core::IStarterBoosterService>(),
            [&c] {
                const auto* lives = c.Try<Lives::ILivesState>();
                return lives && lives->IsEnable();
            },
            c.Get<IGlobalLogger>());
    });
}

void InstallEconomy(Container& container) {
    InstallCurrencies(container);
    InstallLevelRewards(container);
    InstallAds(container);
    // Must come before other registrations of IPackContentSearcher: the contents of a purchase that has been started
    // take precedence over those that are now on sale.
    Purchases::InstallPurchases(container);
    InstallConditions(container);
    Purchases::InstallPackContent(container);
    InstallBoosters(container);
    InstallRewards(container);
    InstallRewardsBuffer(container);
}

}
