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

TEST(LevelOrderTest, FindsWordsThatPlayersHaveJustHad) {
    const std::vector<LevelText> levels{ALevel(1, {"Rose", "Oak"}), ALevel(2, {"Elm"}), ALevel(3, {"Rose"}),
                                        ALevel(4, {"Oak"}), ALevel(5, {"Pine", "Pine"})};
    EXPECT_EQ(FindRepetitions(std::span(levels).first(2)), std::vector<std::string>());
    EXPECT_EQ(FindRepetitions(levels),
              (std::vector<std::string>{"3: \"Rose\" is in level 1 already", "5: \"Pine\" is in level 5 already"}));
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

}
}
