#include "Tools/Levels/LevelDealer.h"

#include <gtest/gtest.h>

namespace Tools::Levels {
namespace {

TEST(LevelDealerTest, LockersInALevelWithItsOwnStacksAreAnError) {
    const LevelText text{.place = "levels.txt:7", .number = 1, .lockers = 1, .moves = 9, .stacks = {{"Pear"}}};
    const Game::Core::Levels::LockerPattern pattern;
    try {
        DealLevel(text, std::span(&pattern, 1));
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "levels.txt:7: a level with its own stacks cannot have lockers");
    }
}

}
}
