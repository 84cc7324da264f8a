/*
 * Checks the way from a level file to a deal that can be played. Convert turns the file into a
 * LevelDto or a fault, Shuffle then deals its cards with a seed, and ApplyLockers marks cards of
 * that deal. The tests compare deals as text written by Describe, and faults by their exact
 * message. The calculation of the steps limit is tested on its own.
 */
#include "Game/Core/Levels/LevelDataHandler.h"

#include <gtest/gtest.h>

#include "Tests/Game/Core/SampleLevel.h"

namespace Game::Core::Levels {

using LevelDataHandler::CategoryPairs;

// Lists the cards of the stock and of each play stack, from the bottom up.
static std::string Describe(const LevelDto& level) {
    // The cards are searched for each position, because allCards is not sorted by pile. A position
    // without a card adds nothing to the text, so a gap shows up as a missing card.
    const auto pile = [&level](ContainerType type, int32_t idx, int32_t size) {
        std::string text;
        for (int32_t position = 0; position < size; ++position) {
            for (const CardDto& card : level.layout.allCards) {
                if (card.containerType == type && card.containerIdx == idx && card.positionInContainer == position) {
                    text += (text.empty() ? "" : " ") + card.cardID;
                    // Just the top card of a play stack is open. The state of each card is checked
                    // along with its place, so each test that uses Describe checks both.
                    const bool isTop = type == ContainerType::PlayStack && position + 1 == size;
                    EXPECT_EQ(card.logicalState, type == ContainerType::Stock ? CardState::Stock
                                                 : isTop                      ? CardState::Available | CardState::Above
                                                                              : CardState::Hidden);
                }
            }
        }
        return text;
    };
    std::string text = pile(ContainerType::Stock, 0, level.gameplay.stockSize);
    for (size_t i = 0; i < level.layout.playStacksSize.size(); ++i) {
        text += " | " + pile(ContainerType::PlayStack, static_cast<int32_t>(i), level.layout.playStacksSize[i]);
    }
    return text;
}

// Has 4 categories with 4 words each, which makes 20 cards: 12 in the columns and 8 in the stock.
// With puzzles, the first two words of c0 share one puzzle id and those of c1 another, and each
// pair gets a puzzle card for the whole.
static Level SmallLevel(bool hasPuzzles = false) {
    Level level = MakeSampleLevel({.categories = 4, .wordsInCategory = 4, .columns = {2, 3, 3, 4}});
    if (hasPuzzles) {
        for (int category = 0; category < 2; ++category) {
            for (int half = 0; half < 2; ++half) {
                level.categories[category].wordsData[half].puzzleId = category + 1;
            }
            level.puzzleCards.push_back({.puzzleId = category + 1, .wordId = "whole" + std::to_string(category)});
        }
    }
    return level;
}

TEST(LevelDataHandlerTest, ALevelIsLaidOutAsInItsFile) {
    const Level file{
        .levelId = 3,
        .slotsDefault = 2,
        .movesLimit = 50,
        .isStableMoves = true,
        .categories = {{.categoryId = "A", .wordsData = {{.wordId = "a1"}, {.wordId = "a2"}, {.wordId = "a3"}}},
                       {.wordsRequired = 1, .categoryId = "B", .wordsData = {{.wordId = "b1"}, {.wordId = "b2"}}}},
        .stock = {"B", "b1"},
        .cardColumns = {{{"a1", "a2", "A"}}, {{"a3", "b2"}}},
        .penalty = 15};
    const LevelDto level = std::get<LevelDto>(LevelDataHandler::Convert(file));
    // The file lists cards from the top down, while Describe starts at the bottom, so each pile
    // appears reversed: the column a1, a2, A becomes "A a2 a1".
    EXPECT_EQ(Describe(level), "b1 B | A a2 a1 | b2 a3");
    // 15 percent of 50 is 7.5, and the sum of 57.5 is rounded to 58.
    EXPECT_EQ(level.stats.currentSteps, 58);
    // Without wordsRequired a category needs all its words, here 3. B has two words but asks for
    // 1. Its index is 4, because A and its three words come before it.
    EXPECT_EQ(level.layout.allCards[0].wordsRequired, 3);
    EXPECT_EQ(level.layout.allCards[4].wordsRequired, 1);
}

TEST(LevelDataHandlerTest, WithStableMovesThePenaltyIsAddedToTheLimitAsAPercentage) {
    struct Case {
        bool isStableMoves;
        int32_t movesLimit;
        int32_t penalty;
        int32_t steps;
    };
    // A half is rounded up: 10 plus 5 percent is 10.5 and gives 11. A limit of -1 stays -1
    // whatever the penalty is, and without stable moves the penalty is ignored. The upper bound of
    // 32767 holds in both modes.
    const Case cases[] = {{true, 50, 15, 58},
                          {true, 30, -10, 27},
                          {false, 50, 15, 50},
                          {true, 50, 0, 50},
                          {true, 10, 5, 11},
                          {true, -1, -100, -1},
                          // Extreme values from a server are clamped, so that the level can still be played.
                          {true, 50, -100, 1},
                          {true, 50, 2'000'000'000, 32'767},
                          {false, 40'000, 0, 32'767}};
    for (const Case& c : cases) {
        EXPECT_EQ(LevelDataHandler::GetStepsLimit(c.isStableMoves, c.movesLimit, c.penalty), c.steps);
    }
}

// Stored seeds reproduce deals that players have already seen, so a seed must always give the same deal. An independent
// program calculated the expected deals.
TEST(LevelDataHandlerTest, ASeedAlwaysGivesTheSameDeal) {
    struct Case {
        int32_t seed;
        CategoryPairs pairs;
        bool hasPuzzles;
        const char* deal;
    };
    constexpr auto any = CategoryPairs::AnyPlace;
    constexpr auto bottom = CategoryPairs::AtTheBottom;
    // With AtTheBottom, some stacks start with a category card and one of its words directly on
    // it. For seed 1 without puzzles these are "c2 c2w0" and "c0 c0w2", where AnyPlace gives "c0w3
    // c1w2" and "c0 c0w2". With puzzles, the same seed gives another deal.
    const Case cases[] = {
        {1, any, false,
         "c2 c0w1 c2w1 c3w2 c1w0 c2w0 c1w1 c0w0 | c1 c3 | c0w3 c1w2 c2w3 | c1w3 c3w1 c3w3 | c0 c0w2 c2w2 c3w0"},
        {1, bottom, false,
         "c0w3 c0w1 c2w1 c3w2 c1w0 c1w2 c1w1 c0w0 | c1 c3 | c2 c2w0 c2w3 | c1w3 c3w1 c3w3 | c0 c0w2 c2w2 c3w0"},
        {1, any, true,
         "c2 c0w1 c2w1 c3w2 c2w2 c2w0 c1w1 c3w1 | c1 c3 | c0w3 c1w2 c2w3 | c1w3 c0w0 c3w3 | c0 c0w2 c1w0 c3w0"},
        {1, bottom, true,
         "c0w3 c1w2 c2w1 c3w2 c2w2 c3 c0w2 c3w1 | c2 c2w0 | c0 c0w1 c2w3 | c1w3 c0w0 c3w3 | c1 c1w1 c1w0 c3w0"},
        {2147483646, any, false,
         "c3 c1w0 c2w1 c3w1 c0w3 c1w2 c1w1 c3w0 | c2 c2w0 | c0w1 c2w2 c3w2 | c0w0 c0w2 c2w3 | c0 c1 c1w3 c3w3"},
        {2147483646, bottom, false,
         "c2 c0w2 c2w1 c3w1 c2w0 c1w2 c1w1 c0w0 | c0 c0w3 | c0w1 c2w2 c3w2 | c1 c1w0 c2w3 | c3 c3w0 c1w3 c3w3"},
        {77, any, false,
         "c0w2 c1w2 c1w0 c2w2 c1w3 c2w3 c0 c1 | c2 c2w0 | c0w1 c2w1 c3w2 | c0w3 c3 c3w0 | c0w0 c1w1 c3w1 c3w3"},
        {77, bottom, true,
         "c2w1 c1w2 c1w1 c2w2 c1w3 c2w3 c0w1 c0w0 | c0 c0w2 | c2 c2w0 c3w2 | c0w3 c3 c3w0 | c1 c1w0 c3w1 c3w3"},
    };
    for (const Case& c : cases) {
        LevelDto level = std::get<LevelDto>(LevelDataHandler::Convert(SmallLevel(c.hasPuzzles)));
        // An earlier shuffle must not change the deal.
        ASSERT_FALSE(LevelDataHandler::Shuffle(level, 999, 10, CategoryPairs::AnyPlace));
        // The level has already been shuffled with seed 999, so this deal comes out right just if
        // Shuffle does not start from the current order of the cards.
        ASSERT_FALSE(LevelDataHandler::Shuffle(level, c.seed, 10, c.pairs));
        EXPECT_EQ(Describe(level), c.deal) << c.seed;
    }
}

TEST(LevelDataHandlerTest, LevelsThatCannotBePlayedAreRefused) {
    using Change = void (*)(Level&);
    // Each change breaks one rule of a level that is otherwise valid. The numbers are the first
    // ones beyond the limit, such as 256 cards where 255 are allowed. The 7 in the messages is the
    // id of the sample level.
    const std::pair<Change, const char*> cases[] = {
        {[](Level& level) { level.categories[1].wordsData[0].wordId = ""; }, "Level 7: a word has no id"},
        {[](Level& level) { level.categories[1].categoryId = ""; }, "Level 7: a category has no id"},
        {[](Level& level) { level.stock.resize(256, "x"); }, "Level 7: the stock has more than 255 cards"},
        {[](Level& level) { level.slotsDefault = -1; }, "Level 7: the number of home slots is out of range"},
        {[](Level& level) { level.categories[0].wordsData[0].puzzleId = 256; },
         "Level 7: the puzzle id or order of \"c0w0\" is out of range"},
        {[](Level& level) { level.categories[2].order = 256; }, "Level 7: the order of \"c2\" is out of range"},
    };
    for (const auto& [change, text] : cases) {
        Level file = SmallLevel();
        change(file);
        const auto converted = LevelDataHandler::Convert(file);
        ASSERT_TRUE(std::holds_alternative<LevelFault>(converted)) << text;
        EXPECT_EQ(std::get<LevelFault>(converted).text, text);
    }
    LevelDto twoStacks = std::get<LevelDto>(LevelDataHandler::Convert(MakeSampleLevel({.columns = {4, 5}})));
    // Two stacks are enough for a deal with pairs anywhere. Pairs at the bottom need three, so the
    // same level is refused in the next call.
    EXPECT_FALSE(LevelDataHandler::Shuffle(twoStacks, 1, 10, CategoryPairs::AnyPlace));
    EXPECT_EQ(LevelDataHandler::Shuffle(twoStacks, 1, 10, CategoryPairs::AtTheBottom).value().text,
              "Level 7 cannot be dealt: it has fewer than three play stacks");
    // The stock size is changed twice on the same level: first to one place too few, then by 2 to
    // one place too many. The order of these steps matters for the expected messages.
    twoStacks.gameplay.stockSize -= 1;
    EXPECT_EQ(LevelDataHandler::Shuffle(twoStacks, 1, 10, CategoryPairs::AnyPlace).value().text,
              "Level 7 cannot be dealt: it has more cards than places");
    twoStacks.gameplay.stockSize += 2;
    EXPECT_EQ(LevelDataHandler::Shuffle(twoStacks, 1, 10, CategoryPairs::AnyPlace).value().text,
              "Level 7 cannot be dealt: it has more places than cards");
}

TEST(LevelDataHandlerTest, APatternOfLockersIsAppliedCompletelyOrNotAtAll) {
    LevelDto level = std::get<LevelDto>(LevelDataHandler::Convert(SmallLevel()));
    // Stack 1 has three cards, so position 9 does not exist. The locker and the first key are
    // valid, but they must not be marked either, because a locker without all its keys could not
    // be opened.
    LockerPattern pattern{.lockers = {{.lockerType = 2,
                                       .locker = {.keyCount = 2, .position = 1, .container = 0},
                                       .keys = {{.keyCount = 1, .position = 0, .container = 1},
                                                {.keyCount = 1, .position = 9, .container = 1}}}}};
    const auto isMarked = [](const CardDto& card) {
        return card.lockerType != LockerType::None || card.keyType != LockerType::None;
    };
    EXPECT_FALSE(LevelDataHandler::ApplyLockers(level, pattern));
    EXPECT_TRUE(std::ranges::none_of(level.layout.allCards, isMarked));

    pattern.lockers[0].keys[1].position = 1;
    // The positions are valid now, so just the type can cause the refusal. 256 is among the values
    // because it would turn into 0 if it were cut to 8 bits.
    for (int32_t noColour : {0, 3, 8, 256}) {
        pattern.lockers[0].lockerType = noColour;
        EXPECT_FALSE(LevelDataHandler::ApplyLockers(level, pattern)) << noColour;
    }
    EXPECT_TRUE(std::ranges::none_of(level.layout.allCards, isMarked));

    pattern.lockers[0].lockerType = 2;
    EXPECT_TRUE(LevelDataHandler::ApplyLockers(level, pattern));
    // One locker and two keys make three marked cards.
    EXPECT_EQ(std::ranges::count_if(level.layout.allCards, isMarked), 3);
    const auto locked = std::ranges::find(level.layout.allCards, LockerType::Red, &CardDto::lockerType);
    // Stack 0 has two cards and positions count from the bottom, so the locker at position 1 is on
    // the top card. That card is still above the others, but it is locked instead of available.
    EXPECT_EQ(locked->logicalState, CardState::Above | CardState::Locked);
}

}
