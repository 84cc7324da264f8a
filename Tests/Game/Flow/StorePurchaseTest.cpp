#include <gtest/gtest.h>

#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Purchases/IPurchaseOrchestrator.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

constexpr const char* Pack = "com.velmoragames.quillbrook.largecoinpack";
constexpr int32_t PackCoins = 18000;
constexpr const char* NoAdsPack = "com.velmoragames.quillbrook.noadspack";
constexpr int32_t NoAdsPackCoins = 5000;

// Somebody at home who buys in the platform's store.
struct Buyer : Phone {
    Buyer() {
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
    void Buy(std::string productId = Pack) {
        result.reset();
        Keep([](Buyer& self, std::string id) -> Engine::Task<> {
            self.result = co_await self.Get<Services::Purchases::IPurchaseOrchestrator>().PurchaseItem(id, "shop", "native");
        }(*this, std::move(productId)));
    }
    Platform::StoreStandIn& Store() { return Get<Platform::StoreStandIn>(); }
    // Those that fly to their counter are the player's, too.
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

TEST(StorePurchaseTest, HoweverTheStoreBehavesWhatIsPaidForArrivesOnce) {
    struct Way {
        const char* name;
        void (*prepare)(Platform::StoreStandIn& store);
        bool isBoughtAtOnce;
        int32_t coins;
    };
    const Way ways[] = {
        {"at once", [](auto&) {}, true, PackCoins},
        {"slow", [](auto& store) { store.answerSeconds = 5; }, true, PackCoins},
        {"too late", [](auto& store) { store.answerSeconds = 14; }, false, PackCoins},
        {"twice", [](auto& store) { store.deliversTwice = true; }, true, PackCoins},
        {"deaf", [](auto& store) { store.failingConfirmations = 3; }, true, PackCoins},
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

// The game may end at any moment after the player has paid. It is given twice only if it ends between the save and the note that
// it was given, and no frame lies between these.
TEST(StorePurchaseTest, WhatWasPaidOutlastsTheGameWheneverThatEnds) {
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
        EXPECT_EQ(player.Coins(), coins + PackCoins);
        EXPECT_FALSE(player.HasOrdersLeft());
    }
}

TEST(StorePurchaseTest, TheGameWithoutAdvertisementsComesBackOnAnotherPhone) {
    Buyer player;
    auto& shop = player.Get<Services::Saves::UserDataService>().Data().shopData;
    player.Store().refusesWith = "UserCancelled";
    player.Buy("com.velmoragames.quillbrook.noads");
    player.WaitUntil([&] { return player.result.has_value(); });
    EXPECT_FALSE(shop.adsRemoved);

    player.Store().AddOrder({.transactionId = "GPA.other-phone",
                             .receipt = "{}",
                             .products = {"com.velmoragames.quillbrook.noads"},
                             .state = Platform::StoreOrderState::Confirmed});
    player.Keep(player.Get<Services::Purchases::IPurchaseOrchestrator>().Restore());
    player.WaitUntil([&] { return shop.adsRemoved; });
    EXPECT_EQ(shop.restoredNoAds, "com.velmoragames.quillbrook.noads");
}

// The game ends between two steps of what follows a payment.
TEST(StorePurchaseTest, BetweenAnyTwoStepsNothingPaidIsLost) {
    enum Moment { BeforeTheSave, BeforeItIsNoted, BeforeTheStoreHears, AfterAll };
    struct Case {
        const char* name;
        Moment moment;
        const char* product;
        int32_t coins;
    };
    const Case cases[] = {
        {"before the save", BeforeTheSave, Pack, PackCoins},
        // The one moment that the game cannot tell from the one before it.
        {"before it is noted", BeforeItIsNoted, Pack, 2 * PackCoins},
        {"before the store hears", BeforeTheStoreHears, Pack, PackCoins},
        {"after all", AfterAll, Pack, PackCoins},
        {"the game without advertisements", BeforeTheSave, NoAdsPack, NoAdsPackCoins},
    };
    Buyer player;
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        const int32_t coins = player.Coins();
        auto& flush = player.Get<Services::Purchases::IIAPPurchasesNotifier>().PostPurchaseFlushAsync;
        flush = [&player, moment = each.moment, save = flush]() -> Engine::Task<> {
            if (moment == BeforeTheSave) player.NoteMoment();
            co_await save();
            if (moment == BeforeItIsNoted) player.NoteMoment();
        };
        player.Store().failingConfirmations = each.moment == BeforeTheStoreHears;
        auto heard = player.Store().PurchaseConfirmed.Subscribe([&](const auto&) {
            if (each.moment == BeforeTheStoreHears || each.moment == AfterAll) player.NoteMoment();
        });
        player.Buy(each.product);
        player.Wait(2);
        player.KillAtNotedMoment();
        player.Start();
        player.ComeHome();
        player.Wait(5);
        EXPECT_EQ(player.Coins() - coins, each.coins);
        EXPECT_FALSE(player.HasOrdersLeft());
    }
    EXPECT_TRUE(player.Get<Services::Saves::UserDataService>().Data().shopData.adsRemoved);
    EXPECT_EQ(player.errors, std::vector<std::string>());
}

TEST(StorePurchaseTest, TheStoreHearsNothingWhileTheDiskRefuses) {
    Buyer player;
    int refusals = 3;
    auto& flush = player.Get<Services::Purchases::IIAPPurchasesNotifier>().PostPurchaseFlushAsync;
    flush = [&refusals, save = flush]() -> Engine::Task<> {
        if (refusals > 0 && refusals--) throw std::runtime_error("disk full");
        co_await save();
    };
    const int32_t coins = player.Coins();
    player.Buy();
    player.Wait(2);
    EXPECT_TRUE(player.HasOrdersLeft());
    player.Wait(10);
    EXPECT_FALSE(player.HasOrdersLeft());
    EXPECT_EQ(player.Coins() - coins, PackCoins);
}

TEST(StorePurchaseTest, APackWithoutAdvertisementsThatComesTooLateBringsAllThatIsInIt) {
    Buyer player;
    const int32_t coins = player.Coins();
    player.Store().answerSeconds = 14;
    player.Buy(NoAdsPack);
    player.Wait(12);
    EXPECT_EQ(player.result, false);
    // Meanwhile the player wants something else.
    player.Buy();
    player.Wait(12);
    EXPECT_EQ(player.Coins() - coins, NoAdsPackCoins);
    player.Wait(10);
    EXPECT_EQ(player.Coins() - coins, NoAdsPackCoins + PackCoins);
}

TEST(StorePurchaseTest, WhatCannotBeGivenNowStaysPaidForAndKeepsNothingElseAway) {
    Buyer player;
    // From an event that is over.
    player.Store().AddOrder({.transactionId = "GPA.1", .products = {"com.velmoragames.quillbrook.treasure01"}});
    player.Kill();
    player.Start();
    player.ComeHome();
    EXPECT_TRUE(player.HasOrdersLeft());
    const int32_t coins = player.Coins();
    player.Buy();
    player.Wait(3);
    EXPECT_EQ(player.Coins() - coins, PackCoins);
    EXPECT_TRUE(player.HasOrdersLeft());
}

}
}
