#include "Game/Board/Effects/Effect.h"
#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

struct LockersViewSystemTest : testing::TestWithParam<Look> {
    LockersViewSystemTest() { table.Run(1.5); }

    CardSide Side() { return table.Show("a1").KeepsLockVisible() ? CardSide::Locked : CardSide::Front; }
    std::string Keys() { return table.Show("a1").keys->text; }

    BoardTable table{"stock A B | home | stack a1!Y2 | stack ?b1'Y1 a2 | stack ?b2'Y1 a3 | stack a4", {}, 100, GetParam()};
};

TEST_P(LockersViewSystemTest, TheLockBreaksWhenTheLastKeyHasArrived) {
    EXPECT_EQ(Keys(), "0/2");
    table.ToStack("a2", 3);
    table.Run(0.3);
    EXPECT_EQ(Keys(), "0/2");
    table.Run(0.5);
    EXPECT_EQ(Keys(), "1/2");

    table.ToStack("a3", 3);
    table.Run(0.3);
    EXPECT_EQ(Side(), CardSide::Locked);
    EXPECT_FALSE(table.World().cardEntities[table.Find("a1")].HasFlag(Core::CardState::Locked));
    table.Run(0.5);
    EXPECT_EQ(Side(), CardSide::Front);
    EXPECT_TRUE(table.Show("a1").isDraggable);
}

TEST_P(LockersViewSystemTest, ALockedCardCannotBePickedUpUntilTheLastKeyHasArrived) {
    table.ToStack("a2", 3);
    table.Run(0.3);
    table.ToStack("a3", 3);
    const int steps = table.World().gameState.currentSteps;
    table.game.application.touches.Down(0, table.Board().View().camera->ToScreen(table.Show("a1").Owner().WorldPosition()));
    table.Run(0.05);
    EXPECT_TRUE(table.Board().World().cardsToMove.empty());
    table.game.application.touches.Up(0, {});
    table.Run(2);
    EXPECT_EQ(table.World().gameState.currentSteps, steps);
    table.ToStack("a1", 3);
    EXPECT_EQ(table.World().gameState.currentSteps, steps - 1);
    table.Run(1);
    table.ExpectMatchesRules("after the card was moved");
}

TEST_P(LockersViewSystemTest, AKeyThatFliesDuringAnUndoIsNotCounted) {
    table.ToStack("a2", 3);
    table.Run(0.3);
    table.Undo();
    table.Run(1);
    EXPECT_EQ(Keys(), "0/2");
    table.ToStack("a2", 3);
    table.Run(1);
    EXPECT_EQ(Keys(), "1/2");
}

TEST_P(LockersViewSystemTest, AnUndoEndsTheBreakingOfTheReturnedLock) {
    const auto isBreaking = [&] { return table.Show("a1").picture->GetInChildren<Effect>() != nullptr; };
    table.ToStack("a2", 3);
    table.Run(1);
    table.ToStack("a3", 3);
    table.Run(0.8);
    ASSERT_TRUE(isBreaking());
    table.Undo();
    table.Run(0.1);
    EXPECT_EQ(Side(), CardSide::Locked);
    EXPECT_FALSE(isBreaking());
}

TEST_P(LockersViewSystemTest, AHammerOnALockKnocksAKeyOutOfAnotherCardAndUndoReturnsTheKey) {
    BoardTable hammered("stock A | waste % | home | stack a1!Y2 | stack ?b1'Y1 b2 | stack ?b3'Y1 b4",
                        {.boosters = {Core::BoosterType::Hammer}}, 100, GetParam());
    hammered.Run(1.5);
    Card& card = hammered.Show("b1");
    const float place = card.key->Owner().WorldPosition().y;
    hammered.ToStack(Core::LogicWorld::HammerID, 0);
    float highest = place;
    for (int i = 0; i < 200; ++i) {
        hammered.Run(0.01);
        if (card.key->Owner().IsActive()) highest = std::max(highest, card.key->Owner().WorldPosition().y);
    }
    EXPECT_NEAR(highest - place, 1.08, 0.1);
    EXPECT_FALSE(card.key->Owner().IsActive());
    EXPECT_EQ(hammered.Show("a1").keys->text, "1/2");
    hammered.Undo();
    hammered.Run(1.5);
    EXPECT_TRUE(card.key->Owner().IsActive());
    EXPECT_NEAR(card.key->Owner().WorldPosition().y, place, 0.01);
    EXPECT_EQ(card.key->color.a, 1);
}

INSTANTIATE_TEST_SUITE_P(Looks, LockersViewSystemTest, testing::Values(Look::Classic, Look::New),
                         [](const auto& look) { return NameOf(look.param); });

}
}
