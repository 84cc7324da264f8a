#include <gtest/gtest.h>

#include "Tests/Game/Core/TestTable.h"

namespace Game::Core {

TEST(GameStateTest, TheLastCategoryWinsTheLevelEvenWithTheLastMove) {
    TestTable table("stock | waste | home A a1 | stack a2", {.movesLimit = 1});
    EXPECT_EQ(table.Play("a2 > home0"), "placed a2, completed A, won");
    EXPECT_EQ(table.Saved().levelOutcome, Levels::LevelOutcome::Won);
}

TEST(GameStateTest, OnlyPlacingDealingAndRestoringCostAMove) {
    struct Case {
        const char* request;
        int cost;
    };
    const Case cases[] = {{"a1 > stack1", 1}, {"a1 > stack2", 0}, {"deal", 1},
                          {"restore", 1},     {"undo", 0},        {"joker > stack0", 0}};
    for (const Case& c : cases) {
        TestTable table("stock a2 A | waste b2 | home | stack a1 | stack | stack b1" + AlwaysAMove, {.movesLimit = 10});
        table.Play(c.request);
        EXPECT_EQ(table.Controller().CurrentStepsCount(), 10 - c.cost) << c.request;
    }
}

TEST(GameStateTest, ALevelThatRanOutOfMovesContinuesAfterAnUndoOrWithMoreMoves) {
    const std::string layout = "stock a2 A | waste | home | stack a1 | stack" + AlwaysAMove;
    TestTable table(layout, {.movesLimit = 1});
    EXPECT_EQ(table.Play("a1 > stack1"), "placed a1, lost: out of moves");
    EXPECT_EQ(table.Saved().levelOutcome, Levels::LevelOutcome::Lost);
    EXPECT_EQ(table.Saved().loseReason, LoseReason::StepsOver);

    EXPECT_EQ(table.Play("undo"), "undone");
    EXPECT_EQ(table.World().gameState.currentState, GameplayState::Game);
    EXPECT_EQ(table.Controller().CurrentStepsCount(), 1);

    EXPECT_EQ(table.Play("deal"), "lost: out of moves");
    table.World().gameplayStateSwapEventQueue.Add(GameplayState::Continue, {.movesCount = 5});
    EXPECT_EQ(table.RunFrame(), "");
    EXPECT_EQ(table.World().gameState.currentState, GameplayState::Game);
    EXPECT_EQ(table.Controller().CurrentStepsCount(), 5);
    EXPECT_EQ(table.Saved().levelOutcome, Levels::LevelOutcome::InProgress)
        << "the level must be saved as soon as moves are bought";

    // The undo does not take away the bought moves.
    EXPECT_EQ(table.Play("undo"), "undone");
    EXPECT_EQ(table.Controller().CurrentStepsCount(), 6);
}

TEST(GameStateTest, ALevelWithoutAMovesLimitNeverRunsOutOfMoves) {
    TestTable table("stock a2 A | waste | home | stack a1 | stack" + AlwaysAMove, {.movesLimit = -1});
    EXPECT_EQ(table.RunFrame(), "");
    EXPECT_EQ(table.Play("deal"), "");
    EXPECT_EQ(table.Controller().CurrentStepsCount(), -1);
    EXPECT_EQ(table.Controller().GetStepsLimit(), -1);
}

TEST(GameStateTest, EachLossIsReportedOnceAlsoAfterAnUndo) {
    TestTable table("stock | waste | home B=2 b1 | stack ?A a1 | stack ?C a2");
    EXPECT_EQ(table.Play("a2 > stack0"), "placed a2, lost: no possible move");
    EXPECT_EQ(table.RunFrame(), "");
    EXPECT_EQ(table.Play("undo"), "undone");
    EXPECT_EQ(table.World().gameState.loseReason, LoseReason::None);
    EXPECT_EQ(table.Play("a2 > stack0"), "placed a2, lost: no possible move");
}

TEST(GameStateTest, ALevelInWhichThePlayerCannotMoveIsLostAsSoonAsItOpens) {
    struct Case {
        const char* layout;
        int movesLimit;
        const char* events;
    };
    const Case cases[] = {
        {"stock A | waste | home | stack a1", 0, "lost: out of moves"},
        {"stock | waste | home B | stack ?A a1 | stack C", 10, "lost: no possible move"},
        {"stock A | waste | home | stack a1", 10, ""},
    };
    for (const Case& c : cases) {
        TestTable table(c.layout, {.movesLimit = c.movesLimit});
        EXPECT_EQ(table.RunFrame(), c.events) << c.layout;
    }
}

TEST(UndoTest, OnlyTheLastMoveCanBeUndoneUnlessItCompletedACategory) {
    const std::string layout = "stock b1 | waste | home A a1 | stack a2 | stack ?B a3 | stack" + AlwaysAMove;
    TestTable table(layout);

    table.Play("a3 > stack2");
    const std::string afterOne = table.Layout();
    table.Play("deal");
    EXPECT_EQ(table.Play("b1 > stack0"), "refused b1");
    EXPECT_EQ(table.Play("undo"), "undone");
    EXPECT_EQ(table.Layout(), afterOne);
    EXPECT_EQ(table.Play("undo"), "nothing to undo");

    table.Play("a3 > home0");
    EXPECT_EQ(table.Play("a2 > home0"), "placed a2, completed A");
    EXPECT_EQ(table.Play("undo"), "nothing to undo");
}

TEST(UndoTest, UndoSeparatesTheHalvesOfAPuzzle) {
    TestTable table("stock A | waste | home | stack b1 a^ | stack a_" + AlwaysAMove);
    const std::string start = table.Layout();
    table.Play("a^ > stack1");
    EXPECT_EQ(table.World().undo.undoStack.back().activatedCardType, ActivatedCardType::Puzzle);
    table.Play("undo");
    EXPECT_EQ(table.Layout(), start);
}

TEST(UndoTest, AJokerRemovedByUndoCannotBeMoved) {
    TestTable table("stock B | waste | home | stack a1 | stack b1 | stack b2" + AlwaysAMove);
    const std::string start = table.Layout();
    const ContainerHandle stack = table.Container("stack0");
    // Both events run in the same frame, so the state that is saved for the undo does not contain the joker yet.
    table.Post(CardEvent::OnActivateJokerRequest, {.targetContainerID = stack});
    table.Play("b1 > stack2");
    const CardHandle joker = table.Card("@");
    table.Play("undo");
    EXPECT_EQ(table.Layout(), start);

    table.Post(CardEvent::OnCardPlaceRequest, CardEventData::Move(joker, stack, table.Container("stack1")));
    EXPECT_EQ(table.RunFrame(), "refused @");
}

TEST(UndoTest, UndoReturnsKeysToTheirCards) {
    TestTable table("stock | waste | home | stack a1!Y1 | stack ?b1'Y1 b2 | stack" + AlwaysAMove);
    const std::string start = table.Layout();
    EXPECT_EQ(table.Play("b2 > stack2"), "placed b2, key, opened");
    table.Play("undo");
    EXPECT_EQ(table.Layout(), start);
    EXPECT_EQ(table.Play("b2 > stack2"), "placed b2, key, opened");
}

static const InGameStreakConfig Streak{
    .enable = true, .minLevel = 1, .streakStages = {{.streakAmount = 2}, {.streakAmount = 3}}};

TEST(InGameStreakTest, SuccessfulMovesCompleteStagesAndTheLastStageRepeats) {
    TestTable table(
        "stock | waste | home A | stack a1 | stack a2 | stack a3 | stack a4 | stack a5 | stack a6 | stack a7 | "
        "stack a8 | stack a9" +
            AlwaysAMove,
        {.streak = Streak});
    EXPECT_EQ(table.Play("a1 > home0"), "placed a1, streak");
    EXPECT_EQ(table.Play("a2 > home0"), "placed a2, streak stage");
    EXPECT_EQ(table.SavedStreak().currentStage, 1);
    table.Play("a3 > home0");
    table.Play("a4 > home0");
    EXPECT_EQ(table.Play("a5 > home0"), "placed a5, streak stage again");
    EXPECT_EQ(table.Play("undo"), "undone, streak undone stage");
    EXPECT_EQ(table.SavedStreak().currentStreak, 2);
    EXPECT_EQ(table.Play("z2 > home0"), "refused z2, streak broken");
    EXPECT_EQ(table.Play("z2 > home0"), "refused z2");
}

TEST(InGameStreakTest, ASavedStageThatNoLongerExistsIsReplacedByTheLastStage) {
    TestTable table("stock | waste | home A | stack a1 | stack a2" + AlwaysAMove,
                    {.streak = Streak, .savedStreak = {.currentStreak = 1, .currentStage = 7}});
    EXPECT_EQ(table.World().gameState.currentStreakStage, 1);
    EXPECT_EQ(table.Play("a1 > home0"), "placed a1, streak");

    TestTable withoutStages("stock | waste | home A | stack a1 | stack a2" + AlwaysAMove, {.streak = {.enable = true}});
    EXPECT_EQ(withoutStages.Play("a1 > home0"), "placed a1");
}

TEST(GoldenCardTest, AGoldenCardGivesItsBonusOnlyIfItIsPlayedInTime) {
    const std::string layout = "stock a3 B b1 b2 b3 b4 b5 | waste | home A | stack ?a1$ a2 | stack" + AlwaysAMove;
    TestTable table(layout, {.isCascadeEventAvailable = true});
    EXPECT_EQ(table.Play("a2 > stack1"), "placed a2, a1 appeared");
    EXPECT_EQ(table.Play("deal"), "a1 health 3");
    EXPECT_EQ(table.Play("a1 > home0"), "placed a1, a1 bonus");
    table.Controller().SaveLevelState(SaveOption::Immediately);
    EXPECT_EQ(table.Saved().goldenCardLevel.bonusActivatedGoldenCards, 1);

    TestTable late(layout, {.isCascadeEventAvailable = true});
    late.Play("a2 > stack1");
    late.Play("deal");
    late.Play("deal");
    EXPECT_EQ(late.Play("deal"), "a1 health 1, a1 one left");
    EXPECT_EQ(late.Play("deal"), "a1 health 0, a1 destroyed");
    EXPECT_EQ(late.Play("a1 > home0"), "placed a1");
}

}
