#include "Tests/Game/Services/Player/Economy/PlayerParts.h"

namespace Game::Services::Inventory {
namespace {

using namespace InventoryElements;

struct InventoryTest : PlayerFixture {
    InventoryService& inventory = Get<InventoryService>();
    int32_t CountOf(const InventoryElementId& element) { return inventory.Get(element).count; }
};

TEST_F(InventoryTest, EachElementIsCountedInItsMemberOfTheSave) {
    auto& data = Data();
    const std::pair<const InventoryElementId&, int32_t&> places[] = {
        {Coins, data.userProgress.coinsCount},
        {Stars, data.metaData.stars},
        {Lives, data.livesData.currentLives},
        {Hint, data.userProgress.boosterHintCount},
        {Undo, data.userProgress.boosterUndoCount},
        {Joker, data.userProgress.boosterWildJokerCount},
        {Magnet, data.starterBoosterData.magnetCardCount},
        {Hammer, data.starterBoosterData.hammerCardCount},
        {Keys, data.winStreakData.pendingResourceRewardAmountForWin},
        {CascadeEventToken, data.cascadeEventsData.progressData.totalTokens},
        {Puzzles, data.puzzleEventData.currencyAmount},
        {DiggingToken, data.diggingEventData.tokens},
        {PiggyBankCoins, data.piggyBankData.earnedCoins},
    };
    data.diggingEventData.isStarted = true;
    for (const auto& [element, count] : places) {
        count = 10;
        EXPECT_EQ(InventoryService::TryResolve(element.key)->ToString(), element.ToString());
        EXPECT_EQ(inventory.Add(element, 7).amountAfter, 17) << element.key;
        EXPECT_FALSE(inventory.TrySpend(element, 18)) << element.key;
        EXPECT_FALSE(inventory.TrySpend(element, -1)) << element.key;
        EXPECT_TRUE(inventory.TrySpend(element, 17)) << element.key;
        EXPECT_EQ(count, 0) << element.key;

        count = INT32_MAX - 1;
        inventory.Add(element, 5);
        EXPECT_EQ(count, INT32_MAX) << element.key;
    }
    EXPECT_FALSE(InventoryService::TryResolve("DiggingTokens"));
    EXPECT_THROW(inventory.Add({"Gems"}, 1), std::logic_error);
}

TEST_F(InventoryTest, DiggingTokensMagnetsAndLivesHaveTheirOwnRules) {
    EXPECT_EQ(CountOf(Magnet), -1);
    EXPECT_FALSE(inventory.HasEnough(Magnet, 1));
    EXPECT_EQ(inventory.Add(Magnet, 2).amountAfter, 2);

    const auto spades = inventory.Add(DiggingToken, 5);  // succeeds, but adds nothing while no digging event runs
    EXPECT_TRUE(spades && spades.diff == 5 && spades.amountAfter == 0);

    inventory.SetInfinite(Lives, std::chrono::duration<double>(90.9));
    EXPECT_TRUE(inventory.HasEnough(Lives, 5));
    EXPECT_TRUE(inventory.TrySpend(Lives, 1));
    EXPECT_EQ(CountOf(Lives), 0);
    clock.SetUtcNow(clock.UtcNow() + std::chrono::seconds(90));
    EXPECT_FALSE(inventory.HasEnough(Lives, 1));
    EXPECT_THROW(inventory.SetInfinite(Coins, std::chrono::seconds(1)), std::logic_error);
}

TEST_F(InventoryTest, ObserversAndAnalyticsGetEachNewCount) {
    std::vector<int32_t> shown;
    const auto& coins = inventory.Observe(Coins);
    const auto following = coins.Subscribe([&](int32_t count) { shown.push_back(count); });
    inventory.Add(Coins, 10).TrackEvent({.source = "daily", .placement = "main"});
    inventory.TrySpend(Coins, 20).TrackEvent({});
    inventory.TrySpend(Coins, 4).TrackEvent({.placement = "shop", .reason = "hint"});
    EXPECT_EQ(shown, (std::vector<int32_t>{0, 10, 6}));
    EXPECT_EQ(&inventory.Observe(Coins), &coins);
    EXPECT_EQ(analytics.lines, (std::vector<std::string>{"+10 coins =10 daily main", "-4 coins =6 hint shop"}));
}

}
}
