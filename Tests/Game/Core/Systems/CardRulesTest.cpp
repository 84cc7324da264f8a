#include <gtest/gtest.h>

#include "Tests/Game/Core/LogRecorder.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

class CardRulesTest : public testing::TestWithParam<Position> {};

TEST_P(CardRulesTest, TheRuleHolds) {
    const Position& position = GetParam();
    TestTable table(position.layout + AlwaysAMove);
    EXPECT_EQ(table.Play(position.request), position.events);
    EXPECT_EQ(table.Layout(), position.layoutAfter + AlwaysAMove);
}

static constexpr Position PlayStacks[] = {
    {"a word goes on a word of its category, and the card that it covered turns face up",
     "stock | waste | home | stack ?b1 a1 | stack A | stack a2", "a1 > stack2", "placed a1",
     "stock | waste | home | stack b1 | stack A | stack a2 a1"},
    {"a word does not go on a word of another category", "stock | waste | home | stack a1 | stack b1", "a1 > stack1",
     "refused a1", "stock | waste | home | stack a1 | stack b1"},
    {"a word does not go on its category card in a stack", "stock | waste | home | stack a1 | stack A", "a1 > stack1",
     "refused a1", "stock | waste | home | stack a1 | stack A"},
    {"a category card goes on a word of its category", "stock | waste | home | stack A | stack a1", "A > stack1", "placed A",
     "stock | waste | home | stack | stack a1 A"},
    {"any card goes on an empty stack, together with the cards on top of it",
     "stock | waste | home | stack ?b1 a1 a2 | stack", "a1 > stack1", "placed a1",
     "stock | waste | home | stack b1 | stack a1 a2"},
    {"a face-down card cannot be moved", "stock | waste | home | stack ?b1 a1 | stack", "b1 > stack1", "refused b1",
     "stock | waste | home | stack ?b1 a1 | stack"},
    {"a card cannot be moved to its own stack", "stock | waste | home | stack a1 | stack", "a1 > stack0", "refused a1",
     "stock | waste | home | stack a1 | stack"},
    {"no card goes back on the stock", "stock | waste | home | stack a1 | stack", "a1 > stock", "refused a1",
     "stock | waste | home | stack a1 | stack"},
    {"ordered words descend in a stack: the second goes on the third", "stock A | waste | home | stack a1=2 | stack a2=3",
     "a1 > stack1", "placed a1", "stock A | waste | home | stack | stack a2 a1"},
    {"the third ordered word does not go on the second", "stock A | waste | home | stack a1=3 | stack a2=2", "a1 > stack1",
     "refused a1", "stock A | waste | home | stack a1 | stack a2"},
    {"the first ordered word does not go on the third", "stock A | waste | home | stack a1=1 | stack a2=3", "a1 > stack1",
     "refused a1", "stock A | waste | home | stack a1 | stack a2"},
};
INSTANTIATE_TEST_SUITE_P(PlayStacks, CardRulesTest, testing::ValuesIn(PlayStacks));

static constexpr Position HomeSlots[] = {
    {"a category card goes on an empty home slot", "stock | waste | home | stack A | stack a1", "A > home0", "placed A",
     "stock | waste | home A | stack | stack a1"},
    {"a word does not go on an empty home slot", "stock | waste | home | stack a1 | stack A", "a1 > home0", "refused a1",
     "stock | waste | home | stack a1 | stack A"},
    {"a run with its category card on top goes on an empty home slot, in reverse order",
     "stock a3 | waste | home | stack a1 a2 A | stack", "a1 > home0", "placed a1",
     "stock a3 | waste | home A a2 a1 | stack | stack"},
    {"a word in the waste does not go on an empty home slot, even if its category card is below it",
     "stock | waste A a1 | home | stack b1", "a1 > home0", "refused a1", "stock | waste A a1 | home | stack b1"},
    {"a word does not go on another category", "stock | waste | home B | stack a1 | stack A", "a1 > home0", "refused a1",
     "stock | waste | home B | stack a1 | stack A"},
    {"ordered words ascend in a home slot: the first goes on the category card", "stock a2=2 | waste | home A | stack a1=1",
     "a1 > home0", "placed a1", "stock a2 | waste | home A a1 | stack"},
    {"the second ordered word does not go on the category card", "stock a2=1 | waste | home A | stack a1=2", "a1 > home0",
     "refused a1", "stock a2 | waste | home A | stack a1"},
    {"an ordered run goes home if its top card is the next word", "stock a3=3 | waste | home A | stack a2=2 a1=1",
     "a2 > home0", "placed a2", "stock a3 | waste | home A a1 a2 | stack"},
    {"the last word completes the category, and its cards leave the board", "stock B | waste | home A a1 | stack a2",
     "a2 > home0", "placed a2, completed A", "stock B | waste | home | stack"},
    {"a category may need fewer words than it has", "stock B a3 | waste | home A=2 a1 | stack a2", "a2 > home0",
     "placed a2, completed A", "stock B a3 | waste | home | stack"},
};
INSTANTIATE_TEST_SUITE_P(HomeSlots, CardRulesTest, testing::ValuesIn(HomeSlots));

static constexpr Position Stock[] = {
    {"the top card of the stock goes to the waste", "stock a1 a2 | waste b1 | home A | stack", "deal", "",
     "stock a1 | waste b1 a2 | home A | stack"},
    {"an empty stock deals no card", "stock | waste b1 | home B | stack", "deal", "", "stock | waste b1 | home B | stack"},
    {"the waste becomes the stock, and the cards are dealt in the same order again",
     "stock | waste a1 a2 b1 | home A | stack", "restore", "restored", "stock b1 a2 a1 | waste | home A | stack"},
    {"an empty waste cannot become the stock", "stock | waste | home | stack A", "restore", "nothing to restore",
     "stock | waste | home | stack A"},
};
INSTANTIATE_TEST_SUITE_P(Stock, CardRulesTest, testing::ValuesIn(Stock));

static constexpr Position Jokers[] = {
    {"a new joker covers the run below it", "stock | waste | home | stack ?b1 a1 a2 | stack", "joker > stack0", "",
     "stock | waste | home | stack ?b1 ~a1 ~a2 @ | stack"},
    {"any card goes on a joker", "stock | waste | home | stack ?b1 a1 @ | stack b2", "b2 > stack0", "placed b2",
     "stock | waste | home | stack ?b1 a1 ~@ b2 | stack"},
    {"moving the joker away uncovers the run", "stock | waste | home | stack ?b1 a1 a2 @ | stack b2", "@ > stack1",
     "placed @", "stock | waste | home | stack ?b1 a1 a2 | stack ~b2 @"},
    {"a joker does not go on a home slot", "stock | waste | home | stack a1 | stack @", "@ > home0", "refused @",
     "stock | waste | home | stack a1 | stack @"},
    {"a joker does not go on a locked card", "stock | waste | home | stack a1!Y1 | stack @", "@ > stack0", "refused @",
     "stock | waste | home | stack a1! | stack @"},
};
INSTANTIATE_TEST_SUITE_P(Jokers, CardRulesTest, testing::ValuesIn(Jokers));

static constexpr Position Puzzles[] = {
    {"two puzzle halves join into a word", "stock A | waste | home | stack b1 a^ | stack a_", "a^ > stack1", "joined a*",
     "stock A | waste | home | stack b1 | stack a*"},
    {"a puzzle half does not go on a word", "stock A | waste | home | stack a^ | stack a1 | stack a_", "a^ > stack1",
     "refused a^", "stock A | waste | home | stack a^ | stack a1 | stack a_"},
    {"a word does not go on a puzzle half", "stock A | waste | home | stack a^ | stack a1 | stack a_", "a1 > stack0",
     "refused a1", "stock A | waste | home | stack a^ | stack a1 | stack a_"},
    {"a puzzle half does not go on a home slot", "stock a_ | waste | home A | stack a^", "a^ > home0", "refused a^",
     "stock a_ | waste | home A | stack a^"},
};
INSTANTIATE_TEST_SUITE_P(Puzzles, CardRulesTest, testing::ValuesIn(Puzzles));

static constexpr Position Lockers[] = {
    {"a locked card cannot be moved", "stock | waste | home | stack a1!Y1 | stack b1'Y1 b2 | stack", "a1 > stack2",
     "refused a1", "stock | waste | home | stack a1! | stack b1 b2 | stack"},
    {"no card goes on a locked card", "stock | waste | home | stack a1!Y1 | stack b1'Y1 a2", "a2 > stack0", "refused a2",
     "stock | waste | home | stack a1! | stack b1 a2"},
    {"an uncovered key opens the lock", "stock | waste | home | stack a1!Y1 | stack ?b1'Y1 b2 | stack", "b2 > stack2",
     "placed b2, key, opened", "stock | waste | home | stack a1 | stack b1 | stack b2"},
    {"a lock for two keys stays closed after the first key", "stock | waste | home | stack a1!Y2 | stack ?b1'Y1 b2 | stack",
     "b2 > stack2", "placed b2, key", "stock | waste | home | stack a1! | stack b1 | stack b2"},
    {"a key of another colour does nothing", "stock | waste | home | stack a1!Y1 | stack ?b1'R1 b2 | stack", "b2 > stack2",
     "placed b2", "stock | waste | home | stack a1! | stack b1 | stack b2"},
    {"a face-down card stays face down when its lock opens",
     "stock | waste | home | stack ?a1!Y1 a2 | stack ?b1'Y1 b2 | stack", "b2 > stack2", "placed b2, key, opened",
     "stock | waste | home | stack ?a1 a2 | stack b1 | stack b2"},
};
INSTANTIATE_TEST_SUITE_P(Lockers, CardRulesTest, testing::ValuesIn(Lockers));

// ---- Rules that need several moves

TEST(CardLogicTest, AJokerDisappearsWhenTheCardOnItLeavesAndTheNextJokerReusesItsEntity) {
    TestTable table("stock | waste | home | stack a1 | stack b1 | stack");
    table.Play("joker > stack0");
    const size_t cards = table.World().cardEntities.Length();
    table.Play("b1 > stack0");
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack ~a1 ~@ b1 | stack | stack");
    table.Play("b1 > stack2");
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack a1 | stack | stack b1");
    table.Play("joker > stack1");
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack a1 | stack @ | stack b1");
    EXPECT_EQ(table.World().cardEntities.Length(), cards);
}

TEST(CardLogicTest, AnyNumberOfJokersCanBeUsed) {
    LogRecorder recorder;
    TestTable table("stock | waste | home | stack a1 | stack b1 b2" + AlwaysAMove,
                    {.isCascadeEventAvailable = true, .log = &recorder.log});
    for (int i = 0; i < 40; ++i) {
        table.Play("joker > stack0");
    }
    EXPECT_EQ(table.World().containerEntities[table.Container("stack0")].cardList.size(), 41u);
    EXPECT_EQ(table.Play("b2 > stack0"), "placed b2");
    EXPECT_EQ(table.Play("undo"), "undone");
    EXPECT_EQ(table.World().containerEntities[table.Container("stack0")].cardList.size(), 41u);
}

TEST(CardLogicTest, AnExtraKeyDoesNotChangeTheUnlockedCard) {
    TestTable table("stock A B | waste | home | stack ?c1 a1!Y1 | stack ?b1'Y1 b2 | stack ?b3'Y1 b4 | stack a2 | stack" +
                    AlwaysAMove);
    EXPECT_EQ(table.Play("b2 > stack4"), "placed b2, key, opened");
    EXPECT_EQ(table.Play("a2 > stack0"), "placed a2");
    EXPECT_EQ(table.Play("b4 > stack4"), "placed b4, key, opened");
    EXPECT_EQ(table.Layout(),
              "stock A B | waste | home | stack ?c1 a1 a2 | stack b1 | stack b3 | stack | stack b2 b4" + AlwaysAMove);
}

TEST(CardLogicTest, OpeningALockUnderAJokerDoesNotRemoveTheCard) {
    TestTable table("stock | waste | home | stack a1!Y1 | stack ?b1'Y1 b2 | stack" + AlwaysAMove);
    table.Play("joker > stack0");
    EXPECT_EQ(table.Play("b2 > stack2"), "placed b2, key, opened");
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack ~a1 @ | stack b1 | stack b2" + AlwaysAMove);
    EXPECT_FALSE(table.World().cardEntities[table.Card("a1")].HasFlag(CardState::Invisible));
}

TEST(CardLogicTest, ASecondLockOfTheSameColourIsIgnored) {
    LogRecorder recorder;
    TestTable table("stock | waste | home | stack a1!Y1 | stack a2!Y1 | stack b1", {.log = &recorder.log});
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack a1! | stack a2 | stack b1");
    EXPECT_FALSE(recorder.lines.empty());
}

}
