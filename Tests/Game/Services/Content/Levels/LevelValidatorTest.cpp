/*
 * Checks that the validator reports the problems of a level as texts in a fixed order. Each case
 * spoils a fresh copy of one sound level and lists all the messages expected, so a further message
 * fails the test too.
 */
#include "Game/Services/Content/Levels/LevelValidator.h"

#include <gtest/gtest.h>

namespace Game::Services::Levels {
namespace {

using Core::Levels::Level;

// Ids match without regard to case, so FRUIT and fruit are the same. Two words and one category
// make 3 ids, and one stock card and two column cards make 3 cards, so the counts agree.
Level SoundLevel() {
    return {.movesLimit = 10,
            .categories = {{.categoryId = "FRUIT", .wordsData = {{.wordId = "pear"}, {.wordId = "plum"}}}},
            .stock = {"PLUM"},
            .cardColumns = {{{"fruit", "Pear"}}}};
}

TEST(LevelValidatorTest, EachProblemOfALevelIsReported) {
    struct Case {
        void (*spoil)(Level&);
        std::vector<std::string> errors;
    };
    // One change can break several rules: renaming plum to Pear repeats a word and also leaves the
    // PLUM card without an id.
    const Case cases[] = {
        {[](Level&) {}, {}},
        {[](Level& level) { level.movesLimit = -1; }, {}},
        {[](Level& level) { level.movesLimit = 0; }, {"MovesLimit cannot be 0 (use -1 for unlimited moves)."}},
        {[](Level& level) { level.movesLimit = 32'768; }, {"MovesLimit 32768 is above 32767."}},
        {[](Level& level) { level.categories[0].wordsData[1].wordId = "Pear"; },
         {"Duplicate WordId 'Pear' in categories.", "CardId 'PLUM' is not used as WordId or CategoryId."}},
        {[](Level& level) { level.stock.push_back("Pear"); },
         {"Count mismatch: wordId + categoryId = 3, but stock + cardColumns = 4.",
          "WordId 'pear' appears 2 times in cards (expected 1)."}},
        {[](Level& level) { level.stock.clear(); },
         {"Count mismatch: wordId + categoryId = 3, but stock + cardColumns = 2.",
          "WordId 'plum' does not appear in stock or cardColumns."}},
        {[](Level& level) { level.categories[0].categoryId = ""; },
         {"Category at index 0 has null or empty CategoryId.",
          "Count mismatch: wordId + categoryId = 2, but stock + cardColumns = 3.",
          "CardId 'fruit' is not used as WordId or CategoryId."}},
    };
    for (const Case& test : cases) {
        Level level = SoundLevel();
        test.spoil(level);
        EXPECT_EQ(Validate(&level), test.errors);
    }
    EXPECT_EQ(Validate(nullptr), std::vector<std::string>{"Level is null."});
}

}
}
