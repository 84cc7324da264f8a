#include "Game/Services/Foundation/Saves/Records/UserData.h"
#include "Game/Shop/ShopWindow.h"

#include <gtest/gtest.h>

#include "Game/Services/Foundation/Configuration/RemoteConfiguration.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Inventory/InventoryService.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Tests/Game/Windows/TestPlayer.h"

namespace Game::Shop {
namespace {

struct Cashier : Services::Purchases::ClosedStore {
    Task<bool> PurchaseItem(std::string productId, std::string placement, std::string) override {
        purchases.push_back(productId + " from " + placement);
        co_return false;
    }
    std::vector<std::string> purchases;
};

// The pack arrives at once by default. To delay it, a test replaces `answer` and calls `answer.SetValue` later.
struct SlowOffer : IShopOffer {
    SlowOffer() {
        Sell(StarterOfferPackPayload(), {{RewardType::Coins, 3000}, {RewardType::Joker, 2}});
        answer.SetValue();
    }
    template <class T>
    void Sell(T payload, std::vector<GameRewardEntry> rewards) {
        payload.packId = "starterpack2";
        payload.specialPackRewards = std::move(rewards);
        payload.notifier = &notifier;
        pack = std::move(payload);
    }

    std::string_view ShopPackId() const override { return "starterpack"; }
    GameplayOfferNotifier& Notifier() override { return notifier; }
    Task<std::optional<OfferPack>> GetPackAsync(std::string) override {
        co_await answer.Wait();
        co_return pack;
    }
    void OnPackShown(bool isFirstTime) override { firstTimes += isFirstTime; }
    std::string OnBuyPressed(std::string placement) override { return placement + " pack"; }

    GameplayOfferNotifier notifier;
    OfferPack pack;
    TaskSource<> answer;
    int firstTimes = 0;
};

struct ShopWindowTest : testing::Test {
    void Open(ShopWindowPayload payload = {.placement = "main"}) {
        player.Open(GameWindowsNames::ShopView, std::move(payload));
    }
    Object* FindPack(const std::string& title) {
        for (const auto& pack : player.Find("Pages/Row").Children()) {
            if (pack->IsActive() && pack->Find("**/Title")->Get<Label>()->Key() == title) return pack.get();
        }
        return nullptr;
    }
    std::string TextOf(Object& object, const std::string& path) { return object.Find(path)->GetInChildren<Label>()->text; }
    // Also works for a pack outside the visible part of the list.
    void Buy(Object& pack) {
        pack.Find("**/Buy")->Get<Button>()->clicked.Fire();
        player.Wait(0.5);
    }
    void AnnounceStore() {
        player.Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete.Fire(true);
        player.Wait(0.2);
    }
    Services::Saves::UserData& Save() { return player.Get<Services::Saves::UserDataService>().Data(); }
    int32_t Coins() {
        return player.Get<Services::Inventory::InventoryService>().Get(Services::Inventory::InventoryElements::Coins).count;
    }

    SlowOffer offer;
    Cashier cashier;
    TestPlayer player{[this](Engine::Container& container) {
        container.Instance(static_cast<IShopOffer&>(offer));
        container.Instance(static_cast<Services::Purchases::IPurchaseOrchestrator&>(cashier));
    }};
};

TEST_F(ShopWindowTest, AShopThatIsAPageOfTheMainScreenHasNoCloseButton) {
    Open({.placement = "main", .isSection = true});
    EXPECT_FALSE(player.Find("Safe").Find("Close")->IsActive());
}

TEST_F(ShopWindowTest, TheShopFadesOutWhenItIsClosed) {
    Open();
    Object& shop = *player.Find("Safe").Parent();
    player.Find("Close").Get<Button>()->clicked.Fire();
    player.Wait(0.1);
    EXPECT_LT(shop.Get<Engine::CanvasGroup>()->alpha, 0.7f);
}

TEST_F(ShopWindowTest, APackThatIsOfferedAgainShowsItsRemainingTimeAndCanBeBought) {
    Open();
    ASSERT_TRUE(FindPack("Shop/StarterPack"));
    offer.notifier.TimerEnd.Fire();
    player.Wait(0.1);
    EXPECT_FALSE(FindPack("Shop/StarterPack"));

    AnnounceStore();
    Object* pack = FindPack("Shop/StarterPack");
    ASSERT_TRUE(pack);
    offer.notifier.TimerTick.Fire(std::chrono::minutes(90));
    EXPECT_EQ(TextOf(*pack, "Time/Text"), "01h 30m");
    Buy(*pack);
    EXPECT_EQ(cashier.purchases, std::vector<std::string>{"starterpack2 from main pack"});
    EXPECT_EQ(offer.firstTimes, 1);
}

TEST_F(ShopWindowTest, ASlowOfferDoesNotDelayOtherPacksAndAppearsOnce) {
    offer.answer = {};
    Open();
    EXPECT_EQ(player.Find("Content").Get<Engine::CanvasGroup>()->alpha, 1);
    EXPECT_TRUE(FindPack("Shop/NoAdsPack"));
    Buy(*player.Find("Grid").Children().back());
    EXPECT_EQ(cashier.purchases.size(), 1u);
    AnnounceStore();
    AnnounceStore();
    EXPECT_FALSE(FindPack("Shop/StarterPack"));
    offer.answer.SetValue();
    player.Wait(0.5);
    Buy(*FindPack("Shop/StarterPack"));
    EXPECT_EQ(cashier.purchases.size(), 2u);
    EXPECT_EQ(offer.firstTimes, 1);
}

TEST_F(ShopWindowTest, APackThatArrivesAfterClosingIsNotCountedAsShown) {
    offer.answer = {};
    Open();
    player.Press("Safe/Close");
    offer.answer.SetValue();
    player.Wait(0.5);
    EXPECT_EQ(offer.firstTimes, 0);
    EXPECT_EQ(player.Problems(), std::vector<std::string>());
}

TEST_F(ShopWindowTest, APackThatTheStoreDoesNotKnowCannotBeBought) {
    Common(offer.pack).packId = "unheardof";
    Open();
    Object& buy = *FindPack("Shop/StarterPack")->Find("**/Buy");
    EXPECT_TRUE(buy.Find("Loader")->IsActive());
    EXPECT_FALSE(buy.Get<Button>()->interactable);
}

TEST_F(ShopWindowTest, TheRemovalOfAdsIsOfferedOnlyUntilItIsBought) {
    Open();
    ASSERT_TRUE(FindPack("Shop/NoAdsPack"));
    EXPECT_TRUE(player.Find("NoAdsPack").IsActive());
    Save().shopData.adsRemoved = true;
    cashier.OnPurchaseCompleted.Fire("noads", true);
    player.Wait(0.5);
    EXPECT_FALSE(FindPack("Shop/NoAdsPack"));
    ASSERT_TRUE(FindPack("Shop/PremiumCoinPack"));
    Buy(*FindPack("Shop/PremiumCoinPack"));
    EXPECT_EQ(cashier.purchases, std::vector<std::string>{"premiumcoinpack from main"});
    EXPECT_FALSE(player.application.world.Root().Find("**/NoAdsPack")->IsActive());
}

TEST_F(ShopWindowTest, FreeCoinsAreAvailableAgainAfterTheirRechargeTime) {
    Open();
    const int32_t before = Coins();
    const auto& pack = *player.Get<Services::Configuration::ShopConfig>().shopBlocks.TryGetRewardedPack();
    for (int32_t i = 0; i < pack.claimsPerCycle; ++i) player.Press("Free");
    EXPECT_EQ(Coins(), before + pack.claimsPerCycle * pack.amount);
    EXPECT_EQ(player.Find("Recharges/Time").Get<Label>()->text, "08h 00m");
    player.clock.Advance(pack.rechargeSeconds);
    player.Wait(1.5);
    player.Press("Free");
    EXPECT_EQ(Coins(), before + (pack.claimsPerCycle + 1) * pack.amount);
}

TEST_F(ShopWindowTest, FreeCoinsAreAvailableAfterAWrongClockWasCorrected) {
    Open();
    const int32_t before = Coins();
    const auto& pack = *player.Get<Services::Configuration::ShopConfig>().shopBlocks.TryGetRewardedPack();
    for (int32_t i = 0; i < pack.claimsPerCycle; ++i) player.Press("Free");
    player.clock.SetUtcNow(player.clock.UtcNow() - std::chrono::days(2));
    player.Wait(1.5);
    player.Press("Free");
    player.clock.Advance(30 * 3600);
    player.Press("Free");
    EXPECT_EQ(Coins(), before + (pack.claimsPerCycle + 2) * pack.amount);
}

TEST_F(ShopWindowTest, APiggyBankShowsItsCoinsAndItsBoosters) {
    const auto shown = [&](std::vector<GameRewardEntry> rewards) {
        PiggyBankPackPayload bank;
        bank.earnedCoins = 800;
        offer.Sell(bank, std::move(rewards));
        player.Restart();
        Open();
        Object& pack = *FindPack("Shop/StarterPack");
        std::string texts = pack.Find("**/Main")->IsActive() ? TextOf(*pack.Find("**/Main"), "Text") + ";" : "";
        for (const auto& item : pack.Find("**/Rewards")->Children()) texts += TextOf(*item, "Text") + ";";
        return texts;
    };
    EXPECT_EQ(shown({}), "800;");
    EXPECT_EQ(shown({{RewardType::Joker, 2}}), "x2;x800;");
}

TEST_F(ShopWindowTest, APiggyBankCanHaveTheTitleCoinBank) {
    PiggyBankPackPayload bank;
    bank.isCoinBank = true;
    offer.Sell(bank, {});
    Open();
    EXPECT_TRUE(FindPack("PiggyBank/CoinBank"));
}

TEST(ShopPricesTest, LargerPacksGiveMoreCoinsPerDollar) {
    const auto configs = Services::Configuration::ReadShippedConfiguration();
    double last = 0;
    for (const auto& pack : configs.shopConfig.shopBlocks.coinPacks) {
        if (pack.IsRewarded()) continue;
        SCOPED_TRACE(pack.id);
        const auto price =
            std::ranges::find(configs.storePricesConfig.prices, pack.id, &Services::Configuration::StorePrice::id);
        ASSERT_NE(price, configs.storePricesConfig.prices.end());
        EXPECT_GT(pack.amount / price->usdPrice, last);
        last = pack.amount / price->usdPrice;
        EXPECT_EQ(pack.tag == "Best", &pack == &configs.shopConfig.shopBlocks.coinPacks.back());
    }
}

TEST(PackContentIconBounceTest, ThePictureIsSquashedAndSpringsBackAfterEachDelay) {
    TestPlayer player;
    Object& object = player.application.world.Root().AddChild("Picture");
    auto& bounce = object.Add<PackContentIconBounceAnimator>(player.application.tweens);
    EXPECT_EQ(bounce.SetAnimationStartDelay(-1).animationStartDelay, 0);
    // Watches the picture for one delay and one bounce.
    const auto watchRound = [&] {
        std::pair<double, double> squashed{1, 0}, sprung{1, 0};
        for (double time = 0; time < 2 + 55.0 / 12; time += 0.05, player.Wait(0.05)) {
            const double scale = object.Scale().y;
            squashed = std::min(squashed, {scale, time});
            if (scale > sprung.first) sprung = {scale, time};
        }
        EXPECT_NEAR(squashed.first, 0.5, 0.15);
        EXPECT_NEAR(squashed.second, 2 + 1.0 / 6, 0.2);
        EXPECT_NEAR(sprung.first, 1.1, 0.02);
        EXPECT_NEAR(sprung.second, 2 + 5.0 / 12, 0.2);
    };
    bounce.SetAnimationStartDelay(2).Play();
    player.Wait(2.1);
    bounce.Play();
    watchRound();
    watchRound();
    object.SetActive(false);
    player.Wait(2.1);
    object.SetActive(true);
    watchRound();
}

}
}
