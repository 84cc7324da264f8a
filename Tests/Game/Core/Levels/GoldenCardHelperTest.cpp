/*
 * Checks how golden cards are placed in a level and removed again. Both tests convert a sample
 * level, let GoldenCardHelper change it and count the golden cards of each play stack.
 */
#include "Game/Core/Levels/GoldenCardHelper.h"

#include <gtest/gtest.h>

#include "Tests/Game/Core/SampleLevel.h"

namespace Game::Core::Levels {

// Returns one count for each play stack, including zeros, and fails the test if a golden card lies
// outside the stacks.
static std::vector<int> GoldenCardsInStacks(const LevelDto& level) {
    std::vector<int> counts(level.layout.playStacksSize.size());
    for (const CardDto& card : level.layout.allCards) {
        if (card.goldenHealth > 0) {
            EXPECT_EQ(card.containerType, ContainerType::PlayStack);
            ++counts[card.containerIdx];
        }
    }
    return counts;
}

TEST(GoldenCardHelperTest, GoldenCardsAreSpreadOverTheStacks) {
    const LevelDto fresh = std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel({.columns = {3, 4, 5}})));
    EmbeddedRandom random(1);
    // One generator serves all rounds, so each round draws other numbers, yet the whole run can be
    // repeated.
    const auto share = [&random] { return static_cast<float>(random.Next()) / 2147483647.0f; };
    int evenlySpread = 0;
    for (int i = 0; i < 100; ++i) {
        LevelDto level = fresh;
        GoldenCardHelper::PlaceGoldenCards(level, 3, {}, share);
        EXPECT_EQ(level.goldenCardLevel.totalGoldenCards, 3);
        EXPECT_TRUE(HasFlag(level.gameplay.levelType, LevelType::GoldenCards));
        evenlySpread += GoldenCardsInStacks(level) == std::vector{1, 1, 1};
    }
    // The choice is random, so an even spread is expected often but not in each of the 100 rounds.
    EXPECT_GT(evenlySpread, 80);
}

TEST(GoldenCardHelperTest, CardsWithAnOrderNeverBecomeGoldenAndGoldenCardsCanBeRemoved) {
    LevelDto level = std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel({.columns = {1, 2}})));
    // The stacks hold 1 + 2 = 3 cards. One card of stack 1 gets an order, which leaves two, so a
    // request for 10 golden cards gives 2, one in each stack.
    std::ranges::find(level.layout.allCards, 1, &CardDto::containerIdx)->order = 1;
    GoldenCardHelper::PlaceGoldenCards(level, 10);
    EXPECT_EQ(level.goldenCardLevel.totalGoldenCards, 2);
    EXPECT_EQ(GoldenCardsInStacks(level), (std::vector{1, 1}));

    GoldenCardHelper::StripGoldenCards(level);
    EXPECT_EQ(GoldenCardsInStacks(level), (std::vector{0, 0}));
    EXPECT_EQ(level.gameplay.levelType, LevelType::Basic);
}

}
