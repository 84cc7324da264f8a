#include "Tools/Levels/LevelOrder.h"

#include <gtest/gtest.h>

namespace Tools::Levels {
namespace {

using Game::Core::Levels::LevelDifficulty;

LevelText ALevel(int number, std::vector<std::string> words, LevelDifficulty difficulty = LevelDifficulty::Easy) {
    LevelText level{.place = std::to_string(number), .number = number, .difficulty = difficulty};
    for (std::string& word : words) level.categories.push_back({.name = word, .words = {{.text = word}}});
    return level;
}

TEST(LevelOrderTest, FindsWordsThatReturnTooSoon) {
    const std::vector<LevelText> levels{ALevel(1, {"Rose", "Oak"}), ALevel(2, {"Elm"}), ALevel(3, {"Rose"}),
                                        ALevel(4, {"Oak"}), ALevel(5, {"Horse|shoe", "Horseshoe"})};
    EXPECT_EQ(FindRepetitions(std::span(levels).first(2)), std::vector<std::string>());
    EXPECT_EQ(FindRepetitions(levels),
              (std::vector<std::string>{"3: \"Rose\" is already in level 1", "5: \"Horseshoe\" is already in level 5"}));
}

TEST(LevelOrderTest, FindsFourHardLevelsInARow) {
    const std::vector<LevelText> levels{
        ALevel(1, {"A"}, LevelDifficulty::Hard1), ALevel(2, {"B"}, LevelDifficulty::SuperHard),
        ALevel(3, {"C"}, LevelDifficulty::Hard2), ALevel(4, {"D"}, LevelDifficulty::Medium),
        ALevel(5, {"E"}, LevelDifficulty::Hard1), ALevel(6, {"F"}, LevelDifficulty::Hard1),
        ALevel(7, {"G"}, LevelDifficulty::Hard2), ALevel(8, {"H"}, LevelDifficulty::SuperHard),
    };
    EXPECT_EQ(FindRepetitions(levels), (std::vector<std::string>{"8: 4 hard levels in a row"}));
}

LevelText ABoard(int number, size_t categories, size_t words, LevelDifficulty difficulty = LevelDifficulty::Easy) {
    return {.place = std::to_string(number),
            .number = number,
            .difficulty = difficulty,
            .categories = std::vector<CategoryText>(categories, {.name = "A", .words = std::vector<WordText>(words)})};
}

TEST(LevelOrderTest, FindsCategoriesWithAGapInThreeLevelsInARow) {
    std::vector<LevelText> levels{ALevel(1, {"___ key"}), ALevel(2, {"Green ___", "Oak"}), ALevel(3, {"___ball"})};
    EXPECT_EQ(FindGapsInARow(levels), std::vector<std::string>{"3: 3 levels in a row with a \"___\""});
    levels.insert(levels.begin() + 2, ALevel(4, {"Rose"}));
    EXPECT_EQ(FindGapsInARow(levels), std::vector<std::string>());
}

TEST(LevelOrderTest, FindsVeryHardLevelsWithoutAShortEasyLevelAfterThem) {
    const std::vector<LevelText> levels{
        ABoard(1, 9, 4, LevelDifficulty::Hard2),     ABoard(2, 4, 3),
        ABoard(3, 9, 4, LevelDifficulty::SuperHard), ABoard(4, 4, 4),
        ABoard(5, 9, 4, LevelDifficulty::Hard2),     ABoard(6, 3, 4, LevelDifficulty::Medium),
        ABoard(7, 9, 4, LevelDifficulty::Hard1),     ABoard(8, 9, 4)};
    EXPECT_EQ(FindMissingSnacks(levels),
              (std::vector<std::string>{
                  "4: the super hard level 3 is not followed by a snack (an easy level with at most 16 cards)",
                  "6: the very hard level 5 is not followed by a snack (an easy level with at most 16 cards)"}));
}

TEST(LevelOrderTest, FindsFiftyLevelsWithoutALongEasyLevel) {
    std::vector<LevelText> levels;
    for (int number = 1; number <= 110; ++number) levels.push_back(ABoard(number, 6, 4));
    levels[49] = ABoard(50, 12, 4);
    levels[98] = ABoard(99, 12, 4, LevelDifficulty::Medium);
    EXPECT_EQ(FindMissingFeasts(levels),
              (std::vector<std::string>{"51: levels 51 to 100 have no feast (an easy level with at least 12 categories)",
                                        "110: the last level is not a feast (an easy level with at least 12 categories)"}));
}

TEST(LevelOrderTest, FindsTenLevelsThatAllLookAlike) {
    std::vector<LevelText> levels;
    for (int number = 1; number <= 85; ++number) levels.push_back(ABoard(number, 6, 4));
    levels[30] = ABoard(31, 2, 4);
    levels[49] = ABoard(50, 10, 1);
    for (CategoryText& category : levels[65].categories) category.isOrdered = true;
    levels[79].categories[2].words.resize(7);
    EXPECT_EQ(FindMissingSurprises(levels),
              std::vector<std::string>{"51: levels 51 to 60 have no board that looks unlike the others"});
}

}
}
