#include <gtest/gtest.h>

#include "Tests/Game/Core/LogRecorder.h"
#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

class CardRulesTest : public testing::TestWithParam<Position> {};

// Two stacks that always leave a move, so that the level is not lost for want of one.
static const std::string AlwaysAMove = " | stack ?Z z1 | stack z2";

TEST_P(CardRulesTest, AnswersARequest) {
    const Position& position = GetParam();
    TestTable table(position.layout + AlwaysAMove);
    EXPECT_EQ(table.Play(position.request), position.events);
    EXPECT_EQ(table.Layout(), position.layoutAfter + AlwaysAMove);
}

static constexpr Position PlayStacks[] = {
    {"a word goes on a word of its category, and the card below turns up",
     "stock | waste | home | stack ?b1 a1 | stack A | stack a2", "a1 > stack2", "placed a1",
     "stock | waste | home | stack b1 | stack A | stack a2 a1"},
    {"a word of another category does not", "stock | waste | home | stack a1 | stack b1", "a1 > stack1", "refused a1",
     "stock | waste | home | stack a1 | stack b1"},
    {"nothing goes on a category card", "stock | waste | home | stack a1 | stack A", "a1 > stack1", "refused a1",
     "stock | waste | home | stack a1 | stack A"},
    {"a category card goes on a word of its own", "stock | waste | home | stack A | stack a1", "A > stack1", "placed A",
     "stock | waste | home | stack | stack a1 A"},
    {"any card opens an empty stack, with all that lies on it", "stock | waste | home | stack ?b1 a1 a2 | stack",
     "a1 > stack1", "placed a1", "stock | waste | home | stack b1 | stack a1 a2"},
    {"a face-down card stays", "stock | waste | home | stack ?b1 a1 | stack", "b1 > stack1", "refused b1",
     "stock | waste | home | stack ?b1 a1 | stack"},
    {"a card does not move to where it lies", "stock | waste | home | stack a1 | stack", "a1 > stack0", "refused a1",
     "stock | waste | home | stack a1 | stack"},
    {"nothing is put back on the stock", "stock | waste | home | stack a1 | stack", "a1 > stock", "refused a1",
     "stock | waste | home | stack a1 | stack"},
    {"ordered words go down: two on three", "stock A | waste | home | stack a1=2 | stack a2=3", "a1 > stack1", "placed a1",
     "stock A | waste | home | stack | stack a2 a1"},
    {"but not three on two", "stock A | waste | home | stack a1=3 | stack a2=2", "a1 > stack1", "refused a1",
     "stock A | waste | home | stack a1 | stack a2"},
    {"nor one on three", "stock A | waste | home | stack a1=1 | stack a2=3", "a1 > stack1", "refused a1",
     "stock A | waste | home | stack a1 | stack a2"},
};
INSTANTIATE_TEST_SUITE_P(PlayStacks, CardRulesTest, testing::ValuesIn(PlayStacks));

static constexpr Position HomeSlots[] = {
    {"a category card opens an empty slot", "stock | waste | home | stack A | stack a1", "A > home0", "placed A",
     "stock | waste | home A | stack | stack a1"},
    {"a word does not", "stock | waste | home | stack a1 | stack A", "a1 > home0", "refused a1",
     "stock | waste | home | stack a1 | stack A"},
    {"a run that a category card tops does, and arrives from the top", "stock a3 | waste | home | stack a1 a2 A | stack",
     "a1 > home0", "placed a1", "stock a3 | waste | home A a2 a1 | stack | stack"},
    {"a category card in the waste opens no slot for the word below it", "stock | waste A a1 | home | stack b1",
     "a1 > home0", "refused a1", "stock | waste A a1 | home | stack b1"},
    {"words go to their category only", "stock | waste | home B | stack a1 | stack A", "a1 > home0", "refused a1",
     "stock | waste | home B | stack a1 | stack A"},
    {"ordered words go up: the first on the category card", "stock a2=2 | waste | home A | stack a1=1", "a1 > home0",
     "placed a1", "stock a2 | waste | home A a1 | stack"},
    {"the second does not go first", "stock a2=1 | waste | home A | stack a1=2", "a1 > home0", "refused a1",
     "stock a2 | waste | home A | stack a1"},
    {"a run goes home when its top card is next", "stock a3=3 | waste | home A | stack a2=2 a1=1", "a2 > home0", "placed a2",
     "stock a3 | waste | home A a1 a2 | stack"},
    {"the last word completes the category, which leaves the board", "stock B | waste | home A a1 | stack a2", "a2 > home0",
     "placed a2, completed A", "stock B | waste | home | stack"},
    {"a category may ask for fewer words than it has", "stock B a3 | waste | home A=2 a1 | stack a2", "a2 > home0",
     "placed a2, completed A", "stock B a3 | waste | home | stack"},
};
INSTANTIATE_TEST_SUITE_P(HomeSlots, CardRulesTest, testing::ValuesIn(HomeSlots));

static constexpr Position Stock[] = {
    {"the top card goes to the waste", "stock a1 a2 | waste b1 | home A | stack", "deal", "",
     "stock a1 | waste b1 a2 | home A | stack"},
    {"an empty stock gives nothing", "stock | waste b1 | home B | stack", "deal", "", "stock | waste b1 | home B | stack"},
    {"the waste becomes the stock: the card dealt first comes first again", "stock | waste a1 a2 b1 | home A | stack",
     "restore", "restored", "stock b1 a2 a1 | waste | home A | stack"},
    {"an empty waste does not", "stock | waste | home | stack A", "restore", "nothing to restore",
     "stock | waste | home | stack A"},
};
INSTANTIATE_TEST_SUITE_P(Stock, CardRulesTest, testing::ValuesIn(Stock));

static constexpr Position Jokers[] = {
    {"a joker comes and covers the run", "stock | waste | home | stack ?b1 a1 a2 | stack", "joker > stack0", "",
     "stock | waste | home | stack ?b1 ~a1 ~a2 @ | stack"},
    {"it takes any card", "stock | waste | home | stack ?b1 ~a1 @ | stack b2", "b2 > stack0", "placed b2",
     "stock | waste | home | stack ?b1 ~a1 ~@ b2 | stack"},
    {"moved away, it gives the run back", "stock | waste | home | stack ?b1 a1 a2 @ | stack b2", "@ > stack1", "placed @",
     "stock | waste | home | stack ?b1 a1 a2 | stack ~b2 @"},
    {"it never goes home", "stock | waste | home | stack a1 | stack @", "@ > home0", "refused @",
     "stock | waste | home | stack a1 | stack @"},
    {"nor on a locked card", "stock | waste | home | stack a1!Y1 | stack @", "@ > stack0", "refused @",
     "stock | waste | home | stack a1! | stack @"},
};
INSTANTIATE_TEST_SUITE_P(Jokers, CardRulesTest, testing::ValuesIn(Jokers));

static constexpr Position Puzzles[] = {
    {"two halves make a word", "stock A | waste | home | stack b1 a^ | stack a_", "a^ > stack1", "joined a*",
     "stock A | waste | home | stack b1 | stack a*"},
    {"a half goes on no other word", "stock A | waste | home | stack a^ | stack a1 | stack a_", "a^ > stack1", "refused a^",
     "stock A | waste | home | stack a^ | stack a1 | stack a_"},
    {"nor does a word go on a half", "stock A | waste | home | stack a^ | stack a1 | stack a_", "a1 > stack0", "refused a1",
     "stock A | waste | home | stack a^ | stack a1 | stack a_"},
    {"a half never goes home", "stock a_ | waste | home A | stack a^", "a^ > home0", "refused a^",
     "stock a_ | waste | home A | stack a^"},
};
INSTANTIATE_TEST_SUITE_P(Puzzles, CardRulesTest, testing::ValuesIn(Puzzles));

static constexpr Position Lockers[] = {
    {"a locked card stays", "stock | waste | home | stack a1!Y1 | stack b1'Y1 b2 | stack", "a1 > stack2", "refused a1",
     "stock | waste | home | stack a1! | stack b1 b2 | stack"},
    {"and takes no card", "stock | waste | home | stack a1!Y1 | stack b1'Y1 a2", "a2 > stack0", "refused a2",
     "stock | waste | home | stack a1! | stack b1 a2"},
    {"a key that is uncovered opens it", "stock | waste | home | stack a1!Y1 | stack ?b1'Y1 b2 | stack", "b2 > stack2",
     "placed b2, key, opened", "stock | waste | home | stack a1 | stack b1 | stack b2"},
    {"when there are enough", "stock | waste | home | stack a1!Y2 | stack ?b1'Y1 b2 | stack", "b2 > stack2",
     "placed b2, key", "stock | waste | home | stack a1! | stack b1 | stack b2"},
    {"a key of another colour does nothing", "stock | waste | home | stack a1!Y1 | stack ?b1'R1 b2 | stack", "b2 > stack2",
     "placed b2", "stock | waste | home | stack a1! | stack b1 | stack b2"},
    {"a locked card that lies face down stays so when its locker opens",
     "stock | waste | home | stack ?a1!Y1 a2 | stack ?b1'Y1 b2 | stack", "b2 > stack2", "placed b2, key, opened",
     "stock | waste | home | stack ?a1 a2 | stack b1 | stack b2"},
};
INSTANTIATE_TEST_SUITE_P(Lockers, CardRulesTest, testing::ValuesIn(Lockers));

// ---- What takes more than one request

TEST(CardLogicTest, AJokerThatWasCoveredIsUsedUpAndComesAgain) {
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

TEST(CardLogicTest, MoreJokersThanPlannedAreNoProblem) {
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

TEST(CardLogicTest, MoreKeysThanTheLockerNeedsLeaveItsCardAlone) {
    TestTable table("stock A B | waste | home | stack ?c1 a1!Y1 | stack ?b1'Y1 b2 | stack ?b3'Y1 b4 | stack a2 | stack" +
                    AlwaysAMove);
    EXPECT_EQ(table.Play("b2 > stack4"), "placed b2, key, opened");
    EXPECT_EQ(table.Play("a2 > stack0"), "placed a2");
    EXPECT_EQ(table.Play("b4 > stack4"), "placed b4, key, opened");
    EXPECT_EQ(table.Layout(),
              "stock A B | waste | home | stack ?c1 a1 a2 | stack b1 | stack b3 | stack | stack b2 b4" + AlwaysAMove);
}

TEST(CardLogicTest, ALockerUnderAJokerOpensToACardThatIsStillThere) {
    TestTable table("stock | waste | home | stack a1!Y1 | stack ?b1'Y1 b2 | stack" + AlwaysAMove);
    table.Play("joker > stack0");
    EXPECT_EQ(table.Play("b2 > stack2"), "placed b2, key, opened");
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack ~a1 @ | stack b1 | stack b2" + AlwaysAMove);
    EXPECT_FALSE(table.World().cardEntities[table.Card("a1")].HasFlag(CardState::Invisible));
}

TEST(CardLogicTest, LockersAndKeysThatComeTwiceAreLeftOut) {
    LogRecorder recorder;
    TestTable table("stock | waste | home | stack a1!Y1 | stack a2!Y1 | stack b1", {.log = &recorder.log});
    EXPECT_EQ(table.Layout(), "stock | waste | home | stack a1! | stack a2 | stack b1");
    EXPECT_FALSE(recorder.lines.empty());
}

}
