#include <gtest/gtest.h>

#include "Game/Core/Rules/StarterBoosterHelper.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

class MagnetTest : public testing::TestWithParam<Position> {};
class HammerTest : public testing::TestWithParam<Position> {};

static void Check(const Position& position, BoosterType booster) {
    TestTable table(position.layout + AlwaysAMove, {.boosters = {booster}});
    EXPECT_EQ(table.Play(position.request), position.events);
    EXPECT_EQ(table.Layout(), position.layoutAfter + AlwaysAMove);
    const GameStateEntity& state = table.World().gameState;
    EXPECT_EQ(state.currentSteps, state.maxSteps) << "neither the booster nor the cards that it moves cost a move";
}

TEST_P(MagnetTest, TheRuleHolds) { Check(GetParam(), BoosterType::Magnet); }

TEST_P(HammerTest, TheRuleHolds) { Check(GetParam(), BoosterType::Hammer); }

// If the pulled card comes from the stock or the waste, "pulled" is reported twice: when the card leaves its pile, and
// when it lands.
static constexpr Position Magnets[] = {
    {"a matching face-up card of a play stack is pulled first",
     "stock A a3 | waste a4 + | home | stack a1 | stack ?a2 b1 | stack b2 a5", "+ > stack0", "placed +, pulled a5",
     "stock A a3 | waste a4 | home | stack a1 a5 | stack ?a2 b1 | stack b2"},
    {"if no face-up card matches, a face-down card of a play stack is pulled",
     "stock A a3 | waste a4 + | home | stack a1 | stack ?a2 b1 | stack b2", "+ > stack0", "placed +, pulled a2",
     "stock A a3 | waste a4 | home | stack a1 a2 | stack b1 | stack b2"},
    {"if no card of the play stacks matches, one of the waste is pulled",
     "stock A a3 | waste a4 + | home | stack a1 | stack b2", "+ > stack0", "placed +, pulled a4, pulled a4",
     "stock A a3 | waste | home | stack a1 a4 | stack b2"},
    {"if no other card matches, one of the stock is pulled", "stock A a3 | waste b1 + | home | stack a1 | stack b2",
     "+ > stack0", "placed +, pulled A, pulled A", "stock a3 | waste b1 | home | stack a1 A | stack b2"},
    {"a home slot gets the word that completes it", "stock | waste + | home A a1 | stack ?a2 b1 | stack b2", "+ > home0",
     "placed +, pulled a2, completed A", "stock | waste | home | stack b1 | stack b2"},
    {"an ordered category gets the next word", "stock a1=1 a2=3 a3=2 | waste + | home A | stack b1", "+ > home0",
     "placed +, pulled a1, pulled a1", "stock a2 a3 | waste | home A a1 | stack b1"},
    {"a card that already forms a run with the top card is not pulled",
     "stock A | waste + | home | stack a1 b1 a2 a3 | stack", "+ > stack0", "placed +, pulled a1",
     "stock A | waste | home | stack b1 a2 a3 a1 | stack"},
    {"half a puzzle gets the other half, and they join", "stock A a_ | waste + | home | stack a^ | stack", "+ > stack0",
     "placed +, pulled a_, pulled a_, joined a*", "stock A | waste | home | stack a* | stack"},
    {"a word gets both halves of a puzzle at once", "stock A | waste + | home | stack a1 | stack ?a^ b1 | stack ?a_ b2",
     "+ > stack0", "placed +, joined a*, pulled a_", "stock A | waste | home | stack a1 a* | stack b1 | stack b2"},
    {"a locked card gets a key", "stock A | waste + | home | stack a1!Y1 | stack ?b1'Y1 b2", "+ > stack0",
     "placed +, key, opened", "stock A | waste | home | stack a1 | stack ?b1 b2"},
    {"a pulled card brings its key", "stock A | waste + | home | stack a1 | stack b1!Y1 | stack ?a2'Y1 b2", "+ > stack0",
     "placed +, pulled a2, key, opened", "stock A | waste | home | stack a1 a2 | stack b1 | stack b2"},
    {"both halves of a pulled puzzle bring their keys",
     "stock A | waste + | home | stack a1 | stack b1!Y2 | stack ?a^'Y1 b2 | stack ?a_'Y1 b3", "+ > stack0",
     "placed +, joined a*, pulled a_, key, key, opened",
     "stock A | waste | home | stack a1 a* | stack b1 | stack b2 | stack b3"},
    {"the magnet is refused if there is no card to pull", "stock A | waste + | home | stack b1 | stack", "+ > stack0",
     "refused +", "stock A | waste + | home | stack b1 | stack"},
    {"the magnet is refused on a joker", "stock A a1 | waste + | home | stack a2 @", "+ > stack0", "refused +",
     "stock A a1 | waste + | home | stack a2 @"},
    {"the magnet is refused on a category card", "stock a1 | waste + | home | stack A", "+ > stack0", "refused +",
     "stock a1 | waste + | home | stack A"},
};
INSTANTIATE_TEST_SUITE_P(All, MagnetTest, testing::ValuesIn(Magnets));

static constexpr Position Hammers[] = {
    {"the card that was hit goes to the bottom of the stock", "stock A b2 | waste % | home | stack ?b1 a1", "% > stack0",
     "placed %, pulled a1", "stock a1 A b2 | waste | home | stack b1"},
    {"the hammer is refused on a home slot", "stock a2 | waste % | home A a1 | stack b1", "% > home0", "refused %",
     "stock a2 | waste % | home A a1 | stack b1"},
    {"the hammer is refused on an empty stack", "stock A | waste % | home | stack", "% > stack0", "refused %",
     "stock A | waste % | home | stack"},
};
INSTANTIATE_TEST_SUITE_P(All, HammerTest, testing::ValuesIn(Hammers));

TEST(StarterBoosterTest, AHammeredLockOpensOnlyWhenTheBoardHasShownTheHit) {
    TestTable table("stock A | waste % | home | stack a1!Y1 | stack ?b1'Y1 b2" + AlwaysAMove,
                    {.boosters = {BoosterType::Hammer}});
    EXPECT_EQ(table.Play("% > stack0"), "placed %");
    // The search for moves uses a copy of the world without animations. There, the lock opens at once.
    const LogicWorld& copy = table.Controller().ActionsTree().Copy();
    EXPECT_TRUE(copy.lockerEntities[uint16_t{0}].IsCollected());
    EXPECT_FALSE(table.World().lockerEntities[uint16_t{0}].IsCollected());

    table.World().starterBoosterSwapEventQueue.Add(StarterBoosterEvent::OnHammerHitLocker, {});
    EXPECT_EQ(table.RunFrame(), "key, opened");
}

TEST(StarterBoosterTest, UndoReturnsTheKeysThatAPulledPuzzleBrought) {
    TestTable table(
        "stock A | waste + | home | stack a1 | stack b1!Y1 | stack b2!R1 | stack ?a^'Y1 b3 | stack ?a_'R1 b4" + AlwaysAMove,
        {.boosters = {BoosterType::Magnet}});
    const std::string start = table.Layout();
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(table.Play("+ > stack0"), "placed +, joined a*, pulled a_, key, opened, key, opened");
        EXPECT_EQ(table.Play("undo"), "undone");
        EXPECT_EQ(table.Layout(), start);
    }
}

TEST(StarterBoosterTest, BoostersAreAlwaysAtTheSamePositionsInTheStock) {
    const TestTable table("stock a1 a2 a3 a4 a5 | home A | stack ?Z z1 | stack z2",
                          {.boosters = {BoosterType::Magnet, BoosterType::Hammer}});
    EXPECT_EQ(table.Layout(), "stock a1 % a2 + a3 a4 a5 | waste | home A | stack ?Z z1 | stack z2");
}

TEST(StarterBoosterTest, TheConfigurationDecidesWhereTheMagnetSearches) {
    TestTable table("stock A a3 | waste + | home | stack a1 | stack a2" + AlwaysAMove,
                    {.boosters = {BoosterType::Magnet}, .magnetSearchSequence = {"deck_closed"}});
    EXPECT_EQ(table.Play("+ > stack0"), "placed +, pulled A, pulled A");
}

}
