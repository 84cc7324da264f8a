#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

struct GoldenCardViewSystemTest : testing::Test {
    GoldenCardViewSystemTest() { table.Run(1.5); }
    std::string Frame() { return table.Show("a1").golden->Owner().IsActive() ? table.Show("a1").golden->sprite : ""; }

    BoardTable table{"stock A b3 b4 b5 b6 b7 | home B | stack a1$ | stack b1 a2 | stack b2", {.hasGoldenCards = true}};
};

TEST_F(GoldenCardViewSystemTest, AGoldenCardLosesAStoneWithEachMoveAndFinallyItsFrame) {
    const float room = table.Show("a2").word->size.x;
    for (const char* frame : {"GoldenCardWord4", "GoldenCardWord3", "GoldenCardWord2", "GoldenCardWord1", ""}) {
        EXPECT_EQ(Frame(), frame);
        EXPECT_EQ(table.Show("a1").word->size.x < room, *frame != '\0') << "the word has less space inside the golden frame";
        table.Draw();
        table.Run(0.8);
    }
}

TEST_F(GoldenCardViewSystemTest, BoostersCanBeUsedRightAfterSeveralQuickMoves) {
    BoardTable three{"stock A b3 b4 b5 b6 | home B | stack a1$ | stack a2$ | stack a3$", {.hasGoldenCards = true}};
    three.RunUntilStill();
    for (int i = 0; i < 3; ++i) three.Draw();
    EXPECT_LT(three.RunUntilStill(), 0.6);
}

TEST_F(GoldenCardViewSystemTest, AGoldenCardShowsItsEffectBeforeAHammerKnocksItAway) {
    const auto secondsOfHit = [](const char* card) {
        BoardTable struck{std::string("stock A | waste % | home | stack ?b1 ") + card + " | stack b2",
                          {.boosters = {Core::BoosterType::Hammer}, .hasGoldenCards = true}};
        struck.RunUntilStill();
        struck.Move(Core::LogicWorld::HammerID, Core::ContainerType::PlayStack, 0);
        return struck.RunUntilStill();
    };
    EXPECT_NEAR(secondsOfHit("a1$") - secondsOfHit("a1"), 0.6, 0.1);
}

TEST_F(GoldenCardViewSystemTest, TheFrameDisappearsWhenTheCardGivesItsBonus) {
    table.ToStack("a2", 0);
    table.Run(0.8);
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(std::ranges::count(table.vibrations, Platform::VibrationType::HeavyImpact), 1);
}

}
}
