#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Engine::Vector2;

struct PlayTest : testing::TestWithParam<Look> {
    PlayTest() { table.Run(2); }

    Engine::TouchInput& Touches() { return table.game.application.touches; }
    Vector2 OnScreen(std::string_view card) {
        return table.Board().View().camera->ToScreen(table.Show(card).Owner().WorldPosition());
    }
    void ExpectNothingHappened(const std::string& when) {
        table.Run(1);
        table.ExpectMatchesRules(when);
        EXPECT_EQ(table.TextOf("Steps"), "10") << when;
        EXPECT_TRUE(table.vibrations.empty()) << when;
    }

    std::string Description() { return table.TextOf("Box/Text"); }
    Vector2 SeenAt(std::string_view card) { return table.Show(card).picture->WorldPosition(); }

    BoardTable table{"stock A C c1 | home B | home | stack ?a3 a1 | stack a2 | stack b1 | stack c3 b2", {}, 10, GetParam()};
};

TEST_P(PlayTest, ARefusedCardFliesBackAndTheReasonIsShown) {
    const Vector2 place = SeenAt("a1");
    table.ToStack("a1", 2);
    EXPECT_GT(Distance(SeenAt("a1"), place), 1);
    EXPECT_EQ(Description(), "Only words of one category go together");
    table.Run(1);
    EXPECT_LT(Distance(SeenAt("a1"), place), 0.01f);
    table.ExpectMatchesRules("after the refusal");
}

TEST_P(PlayTest, ATapOnACardIsNotAMove) {
    Touches().Down(0, OnScreen("a1"));
    table.Run(0.1);
    Touches().Move(0, OnScreen("a1") + Vector2{7, -5});
    Touches().Up(0, OnScreen("a1") + Vector2{7, -5});
    ExpectNothingHappened("after a tap");
}

TEST_P(PlayTest, ACancelledTouchReturnsTheDraggedCard) {
    const Vector2 target = OnScreen("a2");
    Touches().Down(0, OnScreen("a1"));
    table.Run(0.1);
    Touches().Move(0, target);
    table.Run(0.2);
    Touches().Lose(0);
    ExpectNothingHappened("after a cancelled touch");
}

TEST_P(PlayTest, PickingUpASecondCardReturnsTheFirstOne) {
    Touches().SetMultiTouch(true);
    Touches().Down(0, OnScreen("a1"));
    table.Run(0.1);
    Touches().Move(0, OnScreen("a1") + Vector2{300, 100});
    table.Run(0.2);
    Touches().Down(1, OnScreen("b1"));
    table.Run(0.5);
    EXPECT_FALSE(table.Show("a1").IsInHand());
    EXPECT_TRUE(table.Show("b1").IsInHand());
    Touches().Up(0, {});
    Touches().Lose(1);
    ExpectNothingHappened("after two fingers");
}

TEST_P(PlayTest, ACompletedCategoryDisappearsEvenIfItsLastWordIsTouchedAgainAtOnce) {
    table.ToHome("b1", 0);
    table.Run(1);
    const Vector2 home = OnScreen("B");
    Touches().Down(0, OnScreen("b2"));
    table.Run(0.1);
    Touches().Move(0, home);
    table.Run(0.1);
    Touches().Up(0, home);
    Touches().Down(0, home);  // in the same frame, as on a bouncing touch screen
    table.Run(0.1);
    Touches().Up(0, home);
    table.Run(2);
    EXPECT_TRUE(table.World().containerEntities[*table.World().FindContainer(Core::ContainerType::Home, 0)].IsEmpty());
    table.ExpectMatchesRules("after the last word was touched again");
}

TEST_P(PlayTest, ACardCanBePickedUpWhileItFliesFromTheStock) {
    table.Draw();
    table.Run(0.1);
    ASSERT_TRUE(table.Show("c1").IsTravelling());
    table.ToStack("c1", 3);
    table.Run(1);
    table.ExpectMatchesRules("after a flying card was picked up");
    EXPECT_EQ(table.World().gameState.currentSteps, 9);
}

TEST_P(PlayTest, PlacementsAndDrawsCanBeUndone) {
    const auto takeBack = [&](const char* what) {
        table.Run(0.1);
        EXPECT_EQ(table.World().undo.undoStack.size(), 1u) << what;
        table.Undo();
        table.Run(1.5);
        table.ExpectMatchesRules(what);
        EXPECT_EQ(table.TextOf("Steps"), "10") << what;
    };
    table.ToStack("a1", 1);
    takeBack("after a card returned to its stack");
    table.Draw();
    takeBack("after a card returned to the stock");
    table.ToHome("b1", 0);
    takeBack("after a word returned from its category");
}

TEST_P(PlayTest, AJokerFliesFromItsButtonToTheChosenStack) {
    const auto& camera = *table.Board().View().camera;
    table.Window().OnWildJokerUsed.Fire(3);
    table.game.application.RunWithoutDrawing(1.0 / 60);
    const Core::ContainerHandle stackID = *table.World().FindContainer(Core::ContainerType::PlayStack, 3);
    const Core::CardHandle joker = table.World().containerEntities[stackID].cardList.back();
    EXPECT_TRUE(table.World().cardEntities[joker].IsJoker());
    const Engine::Object& flying = *table.Board().View().Owner().Children().back();
    EXPECT_LT(Distance(camera.ToScreen(flying.WorldPosition()), table.Window().WildJokerButtonTransform().WorldPosition()),
              100);
    EXPECT_TRUE(table.Board().Table().IsBlocked()) << "a tap on the stock during the flight would use up a move";
    table.Run(1);
    EXPECT_FALSE(table.Board().Table().IsBlocked());
    table.ExpectMatchesRules("with a joker");
}

TEST_P(PlayTest, WithoutMovesLeftNoCardCanBePickedUp) {
    table.World().gameState.currentSteps = 1;
    table.ToStack("a1", 1);
    table.Run(2);
    EXPECT_TRUE(table.HasEnded());
    table.ToHome("b1", 0);
    table.Run(1);
    table.ExpectMatchesRules("after the end");
    EXPECT_EQ(table.World().gameState.currentSteps, 0);
}

TEST_P(PlayTest, ALockedHomeSlotShowsItsLockAndAcceptsNoCard) {
    const Core::ContainerHandle homeID = *table.World().FindContainer(Core::ContainerType::Home, 1);
    table.World().containerEntities[homeID].containerState = Core::ContainerState::LockedByRewardedAds;
    table.Board().Table().SetUp();
    EXPECT_TRUE(table.Board().View().HomeSlot(1).lock->IsActive());
    EXPECT_FALSE(table.Board().View().HomeSlot(0).lock->IsActive());
    table.Draw();
    table.Run(1);
    table.Draw();
    table.Run(1);
    table.ToHome("C", 1);
    table.Run(1);
    EXPECT_TRUE(table.World().containerEntities[homeID].IsEmpty());
}

TEST_P(PlayTest, TheResultAppearsSoonAfterTheWinningMove) {
    BoardTable last("stock | home A a1 | stack a2 | stack", {}, 10, GetParam());
    last.Run(2);
    last.ToHome("a2", 0);
    last.Run(2.4);
    EXPECT_TRUE(last.HasEnded());
}

TEST_P(PlayTest, TheStockIsCountedWhenTheWholeWasteHasReturned) {
    for (int i = 0; i < 3; ++i) {
        table.Draw();
        table.Run(1);
    }
    table.Draw();  // turns the waste over
    table.Run(0.3);
    const StockContainer& stock = *table.Board().View().stock;
    EXPECT_FALSE(stock.count->Owner().IsActive());
    EXPECT_EQ(stock.restoreStockView->Owner().IsActive(), GetParam() == Look::Classic);
    table.Run(1.5);
    EXPECT_TRUE(stock.count->Owner().IsActive());
    EXPECT_EQ(stock.count->text, "3");
    EXPECT_FALSE(stock.restoreStockView->Owner().IsActive());
}

TEST_P(PlayTest, ATapWhileTheWasteReturnsDoesNotRestoreItAgain) {
    for (int i = 0; i < 3; ++i) {
        table.Draw();
        table.Run(1);
    }
    int taps = 0;
    const StockContainer& stock = *table.Board().View().stock;
    const auto tapped = stock.restoreStockView->restoreCardHandler->clicked.Subscribe([&] {
        ++taps;
        table.Board().Table().LayOut(Core::LogicWorld::WasteID);  // as when a card arrives there at the same moment
    });
    table.Draw();
    table.Run(0.15);
    table.Draw();
    EXPECT_EQ(taps, 1);
}

TEST_P(PlayTest, CardsThatAreDealtTogetherLandTogether) {
    const std::array cards{table.Find("a1"), table.Find("b2")};
    table.Board().Table().DealTogether(cards, SeenAt("a2"));
    EXPECT_TRUE(table.Show("a1").IsTravelling());
    while (table.Show("a1").IsTravelling()) table.Run(1.0 / 60);
    EXPECT_FALSE(table.Show("b2").IsTravelling());
    table.Run(1);
    table.ExpectMatchesRules("after the deal");
}

INSTANTIATE_TEST_SUITE_P(Looks, PlayTest, testing::Values(Look::Classic, Look::New),
                         [](const auto& look) { return NameOf(look.param); });

}
}
