#include <gtest/gtest.h>

#include "Game/Services/Economy/CoinAwardService.h"
#include "Game/Services/Purchases/IAPPurchaseService.h"
#include "Game/Services/Purchases/IPurchaseOrchestrator.h"
#include "Platform/Store/StoreStandIn.h"
#include "Tests/Game/Flow/Phone.h"

namespace Game {
namespace {

constexpr const char* Pack = "com.velmoragames.quillbrook.largecoinpack";
constexpr int32_t PackCoins = 18000;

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

}
}
