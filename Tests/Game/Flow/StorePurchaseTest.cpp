#include <gtest/gtest.h>

#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Popups/NoInternetPopupService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"
#include "Platform/Device/Device.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/Shopper.h"

namespace Game {
namespace {

using Services::Rewards::RewardType;

constexpr const char* NoAdsPack = "com.velmoragames.quillbrook.noadspack";
constexpr int32_t NoAdsPackCoins = 5000;

struct Buyer : Phone {
    explicit Buyer(std::function<void(Engine::Container&)> change = {}) : Phone(std::move(change)) {
        Start();
        WinLevel();
        LeaveLevel();
        ComeHome();
    }
    void ComeHome() {
        WaitFor(Services::Windows::WindowsNames::MainWindow);
        WaitUntil([this] { return Get<Services::Purchases::IAPPurchaseService>().IsInitialized(); });
        Wait(2);
    }
    void Buy(std::string productId = Shopper::Pack) {
        result.reset();
        RunInBackground([](Buyer& self, std::string id) -> Engine::Task<> {
            self.result = co_await self.Get<Services::Purchases::IPurchaseOrchestrator>().PurchaseItem(id, "shop", "native");
        }(*this, std::move(productId)));
    }
    Platform::StoreStandIn& Store() { return Get<Platform::StoreStandIn>(); }
    int32_t Coins() {
        Get<Services::Economy::CoinAwardService>().FlushPending();
        return Get<Services::Saves::UserDataService>().Data().userProgress.coinsCount;
    }
    bool HasOrdersLeft() {
        return std::ranges::any_of(Store().GetPurchases(),
                                   [](const auto& order) { return order.state == Platform::StoreOrderState::Pending; });
    }

    std::optional<bool> result;
};

TEST(StorePurchaseTest, TheShopWorksEvenIfTheDiskCannotReadItsRecord) {
    Buyer player;
    player.Close();
    fs::remove(player.Folder() / "Data/transactionsData2.bin");
    fs::create_directory(player.Folder() / "Data/transactionsData2.bin");
    player.Start();
    player.ComeHome();
    const int32_t coins = player.Coins();
    player.Buy();
    player.WaitUntil([&] { return player.result.has_value(); });
    EXPECT_EQ(player.Coins(), coins + Shopper::StoreCoins);
}

TEST(StorePurchaseTest, APaidPackIsGivenOnceHoweverTheStoreBehaves) {
    struct Way {
        const char* name;
        void (*prepare)(Platform::StoreStandIn& store);
        bool isBoughtAtOnce;
        int32_t coins;
    };
    const Way ways[] = {
        {"at once", [](auto&) {}, true, Shopper::StoreCoins},
        {"slow", [](auto& store) { store.answerSeconds = 5; }, true, Shopper::StoreCoins},
        {"too late", [](auto& store) { store.answerSeconds = 14; }, false, Shopper::StoreCoins},
        {"twice", [](auto& store) { store.deliversTwice = true; }, true, Shopper::StoreCoins},
        {"confirmations fail", [](auto& store) { store.failingConfirmations = 3; }, true, Shopper::StoreCoins},
        {"an older order of the pack is delivered instead of a new one",
         [](auto& store) { store.AddOrder({.transactionId = "GPA.left", .products = {Shopper::Pack}}); }, true,
         Shopper::StoreCoins},
        {"cancelled", [](auto& store) { store.refusesWith = "UserCancelled"; }, false, 0},
    };
    Buyer player;
    for (const Way& way : ways) {
        SCOPED_TRACE(way.name);
        auto& store = player.Store();
        way.prepare(store);
        const int32_t coins = player.Coins();
        player.Buy();
        player.WaitUntil([&] { return player.result.has_value(); });
        EXPECT_EQ(player.result, way.isBoughtAtOnce);
        player.Wait(25);
        EXPECT_EQ(player.Coins(), coins + way.coins);
        EXPECT_FALSE(player.HasOrdersLeft());
        store.answerSeconds = 0;
        store.deliversTwice = false;
        store.refusesWith.clear();
    }
}

TEST(StorePurchaseTest, APurchaseWithoutAConnectionCanBeRetried) {
    Buyer player;
    for (const bool isBeforeSpinner : {false, true}) {
        const int32_t coins = player.Coins();
        player.Get<Platform::Device>().network = Platform::NetworkReachability::None;
        player.Get<Services::Purchases::PurchaseFlow>().Start(Shopper::Pack, "shop", "native", {isBeforeSpinner});
        player.WaitUntil([&] { return player.IsOpen(Services::Popups::NoInternetPopupService::RegistrationId); });
        player.Wait(1);
        player.Get<Velmora::Windows::NativeBackButtonProvider>().NativeBackButtonPressed.Fire();
        player.Wait(1);
        player.Get<Platform::Device>().network = Platform::NetworkReachability::LocalNetwork;
        player.Press("NoInternet/**/Retry");
        player.WaitUntil([&] { return player.Coins() != coins; });
        player.WaitFor(Services::Windows::WindowsNames::MainWindow);
        EXPECT_EQ(player.Coins(), coins + Shopper::StoreCoins) << "the pack is given once";
    }
    EXPECT_EQ(player.errors, std::vector<std::string>());
}

TEST(StorePurchaseTest, NoPurchaseStartsWhileTheDiskIsFull) {
    Buyer player;
    const int32_t coins = player.Coins();
    player.Wait(1);
    // A folder in the place of the save's temporary file makes each write fail.
    const fs::path obstacle = player.Folder() / "Data" / "playerSaveData2.bin.tmp";
    fs::create_directories(obstacle / "full");
    player.Get<Services::Purchases::PurchaseFlow>().Start(Shopper::Pack, "shop", "native");
    player.WaitUntil([&] { return player.IsOpen(Services::Windows::GameWindowsNames::SomethingWentWrongPopup); });
    player.Wait(1);
    player.Press("Ok");
    player.Wait(2);
    EXPECT_EQ(player.Coins(), coins);

    fs::remove_all(obstacle);
    player.Get<Services::Purchases::PurchaseFlow>().Start(Shopper::Pack, "shop", "native");
    player.WaitUntil([&] { return player.Coins() == coins + Shopper::StoreCoins; });
}

TEST(StorePurchaseTest, APaidPackIsGivenOnceWheneverTheGameIsKilled) {
    Buyer player;
    for (const int frames : {0, 1, 2, 3, 4, 6, 9, 15, 30, 90}) {
        SCOPED_TRACE(frames);
        player.Store().answerSeconds = 0.05;
        const int32_t coins = player.Coins();
        player.Buy();
        player.Wait(frames / 60.0);
        player.Kill();
        player.Start();
        player.ComeHome();
        player.Wait(5);
        EXPECT_EQ(player.Coins(), coins + Shopper::StoreCoins);
        EXPECT_FALSE(player.HasOrdersLeft());
    }
}

TEST(StorePurchaseTest, RestoringANoAdsPackRemovesAdsButDoesNotRepeatItsCoins) {
    Buyer player;
    // The game is killed while the player buys a coin pack. Restoring the no-ads pack must not complete that purchase.
    Engine::TaskSource<bool> nobodyAnswers;
    player.Store().sheet = [nobodyAnswers](const auto&) -> Engine::Task<bool> { co_return co_await nobodyAnswers.Wait(); };
    player.Buy();
    player.Wait(1);
    player.Kill();
    player.Start();
    player.ComeHome();

    player.Store().AddOrder({.transactionId = "GPA.other-phone",
                             .receipt = "{}",
                             .products = {NoAdsPack},
                             .state = Platform::StoreOrderState::Confirmed});
    const int32_t coins = player.Coins();
    player.Buy(NoAdsPack);
    player.Wait(1);
    EXPECT_EQ(player.result, false) << "the store does not sell it twice";

    auto& shop = player.Get<Services::Saves::UserDataService>().Data().shopData;
    EXPECT_FALSE(shop.adsRemoved);
    std::vector<Services::Purchases::RestoreResult> results;
    const auto listening = player.Get<Services::Purchases::IIAPPurchasesNotifier>().FiredTransactionRestored.Subscribe(
        [&](bool, Services::Purchases::RestoreResult result) { results.push_back(result); });
    for (int i = 0; i < 2; ++i) player.RunInBackground(player.Get<Services::Purchases::IPurchaseOrchestrator>().Restore());
    player.WaitUntil([&] { return shop.adsRemoved; });
    EXPECT_EQ(shop.restoredNoAds, NoAdsPack);
    EXPECT_EQ(player.Coins(), coins);
    using enum Services::Purchases::RestoreResult;
    EXPECT_EQ(results, std::vector({RestoreSuccess, RestoreSuccessAlreadyRestored}));
}

TEST(StorePurchaseTest, KillingTheGameDuringAPurchaseLosesNothing) {
    enum Moment { BeforeTheSave, AfterTheSave, BeforeTheStoreHears, AfterAll };
    struct Case {
        const char* name;
        Moment moment;
        const char* product;
        int32_t coins;
    };
    const Case cases[] = {
        {"before the save", BeforeTheSave, Shopper::Pack, Shopper::StoreCoins},
        {"after the save", AfterTheSave, Shopper::Pack, Shopper::StoreCoins},
        {"before the store has the confirmation", BeforeTheStoreHears, Shopper::Pack, Shopper::StoreCoins},
        {"after the store has the confirmation", AfterAll, Shopper::Pack, Shopper::StoreCoins},
        {"before the save, with the pack that removes ads", BeforeTheSave, NoAdsPack, NoAdsPackCoins},
    };
    Buyer player;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        const int32_t coins = player.Coins();
        auto& flush = player.Get<Services::Purchases::IIAPPurchasesNotifier>().PostPurchaseFlushAsync;
        flush = [&player, moment = each.moment, save = flush]() -> Engine::Task<> {
            if (moment == BeforeTheSave) player.TakeSnapshot();
            co_await save();
            if (moment == AfterTheSave) player.TakeSnapshot();
        };
        player.Store().failingConfirmations = each.moment == BeforeTheStoreHears;
        auto heard = player.Store().PurchaseConfirmed.Subscribe([&](const auto&) {
            if (each.moment == BeforeTheStoreHears || each.moment == AfterAll) player.TakeSnapshot();
        });
        player.Buy(each.product);
        player.Wait(2);
        player.KillAndRestoreSnapshot();
        player.Start();
        player.ComeHome();
        player.Wait(5);
        EXPECT_EQ(player.Coins() - coins, each.coins);
        EXPECT_FALSE(player.HasOrdersLeft());
    }
    EXPECT_TRUE(player.Get<Services::Saves::UserDataService>().Data().shopData.adsRemoved);
    EXPECT_EQ(player.errors, std::vector<std::string>());
}

TEST(StorePurchaseTest, AnOrderIsConfirmedOnlyAfterItsRewardsAreSaved) {
    Buyer player;
    Engine::TaskSource<> hasRoom;
    auto& flush = player.Get<Services::Purchases::IIAPPurchasesNotifier>().PostPurchaseFlushAsync;
    flush = [hasRoom, save = flush]() -> Engine::Task<> {
        co_await hasRoom.Wait();
        co_await save();
    };
    const int32_t coins = player.Coins();
    player.Buy();
    player.Wait(2);
    player.Get<Services::Purchases::IAPPurchaseService>().RefreshPurchases();
    player.Wait(2);
    EXPECT_TRUE(player.HasOrdersLeft());
    EXPECT_EQ(player.result, std::nullopt);
    hasRoom.SetValue();
    player.Wait(1);
    EXPECT_FALSE(player.HasOrdersLeft());
    EXPECT_EQ(player.result, true);
    EXPECT_EQ(player.Coins() - coins, Shopper::StoreCoins);
}

TEST(StorePurchaseTest, ALateNoAdsPackGivesItsCoinsEvenIfAdsAreAlreadyRemoved) {
    Buyer player;
    const int32_t coins = player.Coins();
    player.Store().answerSeconds = 14;
    player.Buy(NoAdsPack);
    player.Wait(12);
    EXPECT_EQ(player.result, false);
    player.Store().answerSeconds = 0;
    player.Buy("com.velmoragames.quillbrook.noads");
    player.Wait(1);
    EXPECT_EQ(player.result, true);
    player.Wait(3);
    EXPECT_EQ(player.Coins() - coins, NoAdsPackCoins);
    EXPECT_FALSE(player.HasOrdersLeft());
}

TEST(StorePurchaseTest, ALatePackStillArrivesIfTheStoreRefusesAnotherPurchase) {
    Buyer player;
    const int32_t coins = player.Coins();
    player.Store().answerSeconds = 14;
    player.Buy(NoAdsPack);
    player.Wait(12);
    EXPECT_EQ(player.result, false);
    player.Store().answerSeconds = 0;
    player.Store().refusesWith = "ExistingPurchasePending";
    player.Buy(NoAdsPack);
    player.Wait(0.5);
    EXPECT_EQ(player.result, false);
    player.Wait(3);
    EXPECT_EQ(player.Coins() - coins, NoAdsPackCoins);
    EXPECT_FALSE(player.HasOrdersLeft());
}

TEST(StorePurchaseTest, AnOrderGivesThePackThatThePlayerSawEvenIfItIsNoLongerSold) {
    Buyer player;
    const int32_t coins = player.Coins();
    player.Store().sheet = [](const auto&) -> Engine::Task<bool> { co_return co_await Engine::TaskSource<bool>().Wait(); };
    player.Buy();
    player.WaitUntil([&] { return player.Store().IsAskingPlayer(); });
    player.Kill();
    player.Start();
    player.ComeHome();
    player.Get<Services::Configuration::ShopConfig>().shopBlocks.coinPacks.clear();
    const Platform::StoreOrder order{.transactionId = "GPA.late", .products = {Shopper::Pack}};
    player.Store().AddOrder(order);
    player.Store().PurchasePending.Fire(order);
    player.Wait(1);
    EXPECT_EQ(player.Coins() - coins, Shopper::StoreCoins);
    EXPECT_FALSE(player.HasOrdersLeft());
}

TEST(StorePurchaseTest, AProductThatCannotBeGivenStaysPendingAndBlocksNoOthers) {
    // The configuration has no endless treasure events, so the product treasure01 cannot be given.
    Services::Configuration::EndlessTreasureConfig none;
    Buyer player(
        [&](Engine::Container& container) { container.Instance<Services::Configuration::EndlessTreasureConfig>(none); });
    const int32_t coins = player.Coins();
    player.Store().AddOrder(
        {.transactionId = "GPA.1", .products = {"com.velmoragames.quillbrook.treasure01", Shopper::Pack}});
    for (int start = 0; start < 2; ++start) {
        player.Kill();
        player.Start();
        player.ComeHome();
        EXPECT_TRUE(player.HasOrdersLeft());
        EXPECT_EQ(player.Coins() - coins, Shopper::StoreCoins);
    }
    player.Buy();
    player.Wait(3);
    EXPECT_EQ(player.Coins() - coins, 2 * Shopper::StoreCoins);
    EXPECT_TRUE(player.HasOrdersLeft());
}

TEST(StorePurchaseTest, APurchaseEndsOnlyWithItsOwnOrder) {
    Buyer player;
    const int32_t coins = player.Coins();
    player.Buy();
    player.Wait(1);
    const Platform::StoreOrder old{.transactionId = player.Store().confirmed.back(), .products = {Shopper::Pack}};

    std::vector<bool> outcomes;
    const auto listening = player.Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Subscribe(
        [&](const auto&, bool isBought) { outcomes.push_back(isBought); });
    Engine::TaskSource<bool> paid;
    player.Store().sheet = [paid](const auto&) -> Engine::Task<bool> { co_return co_await paid.Wait(); };
    player.Buy();
    player.Wait(1);
    EXPECT_FALSE(player.Get<Services::Purchases::IPurchaseOrchestrator>().PurchaseItem(NoAdsPack, "level", "native").Take())
        << "only one purchase can run at a time";
    player.Store().PurchasePending.Fire(old);
    player.Wait(1);
    EXPECT_EQ(player.result, std::nullopt);
    EXPECT_EQ(outcomes, std::vector<bool>());
    paid.SetValue(true);
    player.Wait(1);
    EXPECT_EQ(player.result, true);
    EXPECT_EQ(outcomes, std::vector({true}));
    EXPECT_EQ(player.Coins() - coins, 2 * Shopper::StoreCoins);
}

// Replaces the shop for a pack with two rewards. The first reward can't be given, and `OnGiven` fails, too.
struct BrokenOffer : LiveOps::OfferRewardProcessor, Services::Rewards::IRewardProcessor {
    explicit BrokenOffer(Engine::Container& services) : OfferRewardProcessor(services, "broken") {}
    bool Excludes(std::string_view productId) const override { return productId == "largecoinpack"; }
    std::vector<LiveOps::GameRewardEntry> GetRewards(std::string_view) const override {
        return {{RewardType::ReviveMoves, 1}, {RewardType::Coins, Shopper::StoreCoins}};
    }
    void OnGiven(std::string_view) override { throw std::runtime_error("broken"); }

    std::vector<RewardType> RewardTypes() const override { return {RewardType::ReviveMoves}; }
    void Process(const LiveOps::GameRewardEntry&, const Services::Rewards::RewardContext&) override {
        throw std::runtime_error("broken");
    }
    Services::Rewards::RewardBalance GetBalance(RewardType) const override { return {}; }
    bool TrySpend(const LiveOps::GameRewardEntry&, const Services::Rewards::RewardSpendContext&) override { return false; }
};

TEST(StorePurchaseTest, RewardsAreNotGivenAgainIfALaterStepFails) {
    Buyer player([](Engine::Container& container) {
        container.Single<BrokenOffer>([](Engine::Container& c) { return std::make_unique<BrokenOffer>(c); })
            .As<Services::Purchases::IPurchaseRewardProcessor>()
            .As<Shop::IShopProductExcluder>()
            .As<Services::Rewards::IRewardProcessor>();
    });
    const int32_t coins = player.Coins();
    player.Buy();
    player.Wait(2);
    EXPECT_EQ(player.result, true);
    EXPECT_FALSE(player.HasOrdersLeft());
    EXPECT_EQ(player.Coins() - coins, Shopper::StoreCoins);
}

}
}
