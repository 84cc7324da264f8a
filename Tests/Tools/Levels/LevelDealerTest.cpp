#include "Tools/Levels/LevelDealer.h"

#include "Engine/Files/Files.h"
#include "Tests/Engine/Files/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace Tools::Levels {
namespace {

TEST(LevelDealerTest, LockersInALevelWithItsOwnStacksAreAnError) {
    const LevelText text{.place = "levels.txt:7", .number = 1, .lockers = 1, .moves = 9, .stacks = {{"Pear"}}};
    const Game::Core::Levels::LockerPattern pattern;
    try {
        DealLevel(text, std::span(&pattern, 1), {});
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "levels.txt:7: a level with its own stacks cannot have lockers");
    }
}

TEST(LevelDealerTest, AKeptDealIsUsedAsLongAsItCanBeWon) {
    const auto category = [](const std::string& name) {
        return CategoryText{.name = name, .words = {{name + " 1"}, {name + " 2"}, {name + " 3"}}};
    };
    const LevelText text{.number = 1, .categories = {category("Pears"), category("Trains"), category("Rain")}};
    const auto seedWith = [&](const KeptDeals& deals) { return DealLevel(text, {}, deals).deal.seed; };
    const int chosen = seedWith({});

    EXPECT_EQ(seedWith({{KeyOf(text), {.seed = chosen + 1, .moves = 99}}}), chosen + 1);
    EXPECT_EQ(seedWith({{KeyOf(text), {.seed = chosen + 1, .moves = 2}}}), chosen);
}

TEST(LevelDealerTest, ADealIsNotKeptForOtherLockers) {
    const Game::Core::Levels::LockerPattern former{.lockers = {{.keys = {{.position = 1}}}}};
    const Game::Core::Levels::LockerPattern changed{.lockers = {{.keys = {{.position = 2}}}}};
    EXPECT_NE(KeyOf({}, &former), KeyOf({}, &changed));
}

TEST(LevelDealerTest, AMergeWithConflictsLosesNoDeals) {
    const Engine::TemporaryFolder folder;
    folder.Write("Deals.txt",
                 "<<<<<<< HEAD\n1 easy: ooo=101 20\n=======\n2 easy: ooo=202 20\n>>>>>>> branch\n3 easy: ooo=303 20\n");
    EXPECT_EQ(ReadDeals(folder / "Deals.txt").size(), 3u);
}

TEST(LevelDealerTest, TheDealsOfAllLevelsAreKept) {
    EXPECT_TRUE(Engine::Files::Read("Assets/Levels/Deals.txt") == Engine::Files::Read("build/default/deals.txt"))
        << "Levels have changed. To keep their deals, run: cp build/default/deals.txt Assets/Levels/Deals.txt";
}

}
}
