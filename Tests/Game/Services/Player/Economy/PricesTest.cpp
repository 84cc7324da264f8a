#include "Game/Services/Player/Boosters/BoosterService.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"
#include "Game/Services/Player/Economy/LevelRewardMultiplierProvider.h"
#include "Game/Services/Player/Economy/PaidRestoreStockService.h"
#include "Game/Services/Trade/Ads/Policies/RewardedAdsLimitationServices.h"
#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services {
namespace {

using namespace Boosters;
using Ads::RewardedAdsLimitationServices;
using Ads::RewardedType;
using Economy::CoinsPurchaseType;

struct PricesTest : PlayerFixture {
    PricesTest() { Data().userProgress.currentLevel = 20; }
};

TEST_F(PricesTest, EachReviveInALevelCostsMoreUpToALimit) {
    configs.softCurrencyConfig.outOfMoves = {.price = 100, .coefficient = 1.5f, .countOfMultiplay = 2};
    configs.softCurrencyConfig.noMovesLeft = {.price = 25, .coefficient = 1.2f};
    const auto& prices = Get<Economy::ItemPriceProvider>();
    for (const int32_t price : {100, 150, 220, 220}) {
        EXPECT_EQ(prices.GetItemCostByType(CoinsPurchaseType::Moves), price);
        ++level.Data().movesForCoinsUsed;
    }
    level.Data().jokerUsed = 5;
    EXPECT_EQ(prices.GetItemCostByType(CoinsPurchaseType::Joker), 25);
    EXPECT_EQ(prices.GetItemCostByType(CoinsPurchaseType::Magnet), 0);
}

TEST_F(PricesTest, UndoingARestoreOfTheStockReturnsItsPrice) {
    configs.softCurrencyConfig.paidRestoreCost = 50;
    configs.softCurrencyConfig.paidRestoreAddCost = 25;
    auto& stock = Get<Economy::PaidRestoreStockService>();
    CoinsInSave() = 130;
    for (const int32_t left : {130, 80, 5}) {
        EXPECT_TRUE(stock.CanAffordRestore());
        EXPECT_TRUE(stock.TryPurchaseRestore());
        EXPECT_EQ(stock.IsLastFinishedRestoreFree(), left == 130);
        EXPECT_EQ(CoinsInSave(), left);
    }
    EXPECT_FALSE(stock.CanAffordRestore() || stock.TryPurchaseRestore());
    for (const int32_t after : {80, 130, 130, 130}) {
        stock.RefundRestore();
        EXPECT_EQ(CoinsInSave(), after);
    }
    EXPECT_TRUE(stock.IsFreeRestoreAvailable());
    configs.paidRestoreConfig.enable = false;
    EXPECT_TRUE(stock.TryPurchaseRestore() && stock.TryPurchaseRestore());
    EXPECT_EQ(stock.PaidRestoreCount(), 0);
}

TEST_F(PricesTest, ABoosterIsOwnedOrCostsCoinsOrAnAd) {
    auto& boosters = Get<BoosterService>();
    auto& progress = Data().userProgress;
    Get<RewardedAdsLimitationServices>().Initialize();
    EXPECT_EQ(boosters.GetBoosterState(BoosterType::Hint), BoosterState::Available);
    EXPECT_EQ(progress.boosterHintCount, configs.boostersConfig.hintsFromInstall);
    EXPECT_EQ(progress.boosterWildJokerCount, configs.boostersConfig.wildJokerFromInstall);

    bool triedToPurchase = true;
    EXPECT_TRUE(boosters.TryToUseBooster(BoosterType::WildJoker, triedToPurchase));
    EXPECT_FALSE(triedToPurchase);
    EXPECT_EQ(progress.boosterWildJokerCount, configs.boostersConfig.wildJokerFromInstall);

    const struct {
        const char* name;
        int32_t level, coins;
        bool hasPaid;
        int32_t watched;
        BoosterState state;
    } cases[] = {
        {"in the first level", 0, 5000, false, 99, BoosterState::Rewarded},
        {"enough coins", 20, 300, false, 0, BoosterState::Coins},
        {"too few coins", 20, 299, false, 0, BoosterState::Rewarded},
        {"no ads left for today", 20, 299, false, 5, BoosterState::Coins},
        {"a player who has bought something", 20, 299, true, 0, BoosterState::Coins},
    };
    progress.boosterHintCount = 0;
    for (const auto& player : cases) {
        progress.currentLevel = player.level;
        CoinsInSave() = player.coins;
        Data().shopData.purchasedMade = player.hasPaid;
        Data().adsLimitationState.boosterWatchedCount = player.watched;
        EXPECT_EQ(boosters.GetBoosterState(BoosterType::Hint), player.state) << player.name;
    }
    EXPECT_FALSE(boosters.TryToUseBooster(BoosterType::Hint, triedToPurchase));
    EXPECT_TRUE(triedToPurchase);
    CoinsInSave() = 310;
    EXPECT_TRUE(boosters.TryToUseBooster(BoosterType::Hint, triedToPurchase));
    EXPECT_EQ(CoinsInSave(), 10);
    EXPECT_EQ(progress.boosterHintCount, configs.boostersConfig.hintsPerCoins - 1);
    EXPECT_THROW(boosters.SpendBooster(BoosterType::Magnet), std::out_of_range);
}

TEST_F(PricesTest, RewardedAdsHaveADailyLimit) {
    auto& limits = Get<RewardedAdsLimitationServices>();
    configs.featureFlags = {};  // without AdaptiveAds, the limits are the same in every level
    configs.softCurrencyConfig.rewardLimitAmount = 2;
    clock.SetUtcNow(std::chrono::sys_days(std::chrono::January / 5 / 2026) + std::chrono::hours(23));
    limits.Initialize();
    for (const int32_t left : {2, 1}) {
        EXPECT_EQ(limits.RemainingToday(RewardedType::Revive), left);
        EXPECT_TRUE(limits.CanWatchNow(RewardedType::Revive));
        limits.CommitOneWatch(RewardedType::Revive);
    }
    EXPECT_FALSE(limits.CanWatchNow(RewardedType::Revive));
    EXPECT_TRUE(limits.CanWatchNow(RewardedType::Booster));

    configs.softCurrencyConfig.rewardLimitAmount = 3;
    limits.OnConfigUpdated(Configuration::ConfigUpdateResult::Success);
    EXPECT_EQ(limits.RemainingToday(RewardedType::Revive), 1);
    clock.SetUtcNow(clock.UtcNow() + std::chrono::hours(2));
    EXPECT_EQ(limits.RemainingToday(RewardedType::Revive), 3);

    configs.softCurrencyConfig.rewardLimitEnable = false;
    limits.OnConfigUpdated(Configuration::ConfigUpdateResult::Success);
    EXPECT_EQ(limits.RemainingToday(RewardedType::Revive), -1);
    EXPECT_FALSE(limits.CanWatchNow(RewardedType::Revive));
    EXPECT_THROW(limits.CanWatchNow(RewardedType::Life), std::out_of_range);
}

TEST_F(PricesTest, MagnetsAndHammersAreUnlockedByLevel) {
    auto& boosters = Get<StarterBoosterService>();
    auto& config = configs.starterBoosterConfig;
    ASSERT_EQ(config.minLevel, 7);
    ASSERT_EQ(boosters.GetBoosterUnlockLevel(BoosterType::Hammer), 13);
    EXPECT_FALSE(boosters.IsAnyBoosterAvailable(7));
    EXPECT_TRUE(boosters.IsAnyBoosterAvailable(8) && boosters.IsBoosterAvailable(BoosterType::Magnet, 8));
    EXPECT_FALSE(boosters.IsBoosterAvailable(Inventory::InventoryElements::Hammer, 12));
    EXPECT_TRUE(boosters.IsBoosterAvailable(Inventory::InventoryElements::Hammer, 13));
    EXPECT_EQ(boosters.GetMagnetSearchSequence(8)->size(), 4u);
    config.boosters[0].order = 2;
    EXPECT_EQ(boosters.GetBoostersOrdered(), (std::vector{BoosterType::Hammer, BoosterType::Magnet}));

    auto& provision = Get<StarterBoosterProvisionService>();
    Data().starterBoosterData.hammerCardCount = 0;  // all hammers have been used
    config.boosters[0].defaultAmount = 0;
    provision.TryProvisionAll();
    EXPECT_EQ(Data().starterBoosterData.magnetCardCount, -1);
    config.boosters[0].defaultAmount = 3;
    provision.TryProvisionAll();
    EXPECT_EQ(Data().starterBoosterData.magnetCardCount, 3);
    EXPECT_EQ(Data().starterBoosterData.hammerCardCount, 0);

    // Magnets and hammers are disabled if the configuration also lists another booster.
    config.boosters.push_back({.id = "Hint"});
    EXPECT_FALSE(boosters.IsAnyBoosterAvailable(20));
    EXPECT_EQ(boosters.GetBoosterCoinCost(BoosterType::Magnet), 0);
    EXPECT_TRUE(boosters.ShouldSpendMoveOnBooster());
}

struct OneLevel : Levels::ILevelProvider {
    using Difficulty = Core::Levels::LevelDifficulty;
    Engine::Task<std::optional<Levels::LevelToPlay>> LoadActualLevelDataAsync(int32_t) override { co_return std::nullopt; }
    std::span<const Levels::LevelMapElement> BasicMapLevels() const override { return {}; }
    Difficulty GetLevelDifficulty(int32_t) const override { return Difficulty::Easy; }
    Difficulty LevelDifficulty() const override { return played; }
    int32_t LevelID() const override { return 1; }
    Difficulty played = Difficulty::Hard1;
};

TEST_F(PricesTest, AHardLevelGivesMoreCoins) {
    OneLevel played;
    container.Instance(played).As<Levels::ILevelProvider>();
    const auto& multiplier = Get<Economy::LevelRewardMultiplierProvider>();
    auto& coins = Get<Economy::RewardMultiplierCoinsTracker>();
    coins.Track(37);
    coins.Track(-5);
    const auto result = multiplier.GetRewardMultiplierResult(Economy::MultipliedLevel::JustPlayed);
    EXPECT_EQ(result.totalRewardCount, 56);  // one and a half times, rounded up
    EXPECT_EQ(result.finalRewardCount, 19);
    EXPECT_TRUE(result.hasMultiplier);
    EXPECT_FALSE(multiplier.GetRewardMultiplierResult(Economy::MultipliedLevel::Next).hasMultiplier);
    for (auto& hard : configs.softCurrencyConfig.levelRewardMultiplier.multipliers) hard.value = 1.2f;
    coins.Reset();
    // 25 * 1.2f is slightly more than 30, so it is rounded up to 31.
    coins.Track(25);
    EXPECT_EQ(multiplier.GetRewardMultiplierResult(Economy::MultipliedLevel::JustPlayed).totalRewardCount, 31);
    coins.Track(25);
    EXPECT_EQ(multiplier.GetRewardMultiplierResult(Economy::MultipliedLevel::JustPlayed).totalRewardCount, 61);
    coins.Reset();
    coins.Track(37);
    configs.softCurrencyConfig.levelRewardMultiplierEnable = false;
    EXPECT_EQ(multiplier.GetRewardMultiplierResult(Economy::MultipliedLevel::JustPlayed).totalRewardCount, 37);
}

}
}
