#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Engine::Vector2;

// What a player does on a small table, on both boards.
struct PlayTest : testing::TestWithParam<Look> {
    PlayTest() { table.Run(2); }

    std::string Description() { return table.Window().description->text; }
    Vector2 SeenAt(std::string_view card) { return table.Show(card).picture->WorldPosition(); }

    BoardTable table{"stock A C c1 | home B | home | stack ?a3 a1 | stack a2 | stack b1 | stack c3 b2", {}, 10, GetParam()};
};

TEST_P(PlayTest, ACardThatIsRefusedFliesBackAndSaysWhy) {
    const Vector2 place = SeenAt("a1");
    table.ToStack("a1", 2);
    EXPECT_GT(Distance(SeenAt("a1"), place), 1);
    EXPECT_EQ(Description(), "Only words of one category go together");
    table.Run(1);
    EXPECT_LT(Distance(SeenAt("a1"), place), 0.01f);
    table.ExpectTrue("after the refusal");
}

TEST_P(PlayTest, EveryKindOfMoveIsTakenBack) {
    const auto takeBack = [&](const char* what) {
        table.Run(0.1);
        EXPECT_EQ(table.World().undo.undoStack.size(), 1u) << what;
        table.Undo();
        table.Run(1.5);
        table.ExpectTrue(what);
        EXPECT_EQ(table.Window().steps->text, "10") << what;
    };
    table.ToStack("a1", 1);
    takeBack("after a card was put back");
    table.Draw();
    takeBack("after a card went back to the stock");
    table.ToHome("b1", 0);
    takeBack("after a word left its category");
}

TEST_P(PlayTest, AJokerComesFromItsButton) {
    const auto& camera = *table.Board().View().camera;
    table.Window().onWildJokerUsed.Fire(3);
    table.game.application.RunUnseen(1.0 / 60);
    const Core::ContainerHandle stackID = *table.World().FindContainer(Core::ContainerType::PlayStack, 3);
    const Core::CardHandle joker = table.World().containerEntities[stackID].cardList.back();
    EXPECT_TRUE(table.World().cardEntities[joker].IsJoker());
    const Engine::Object& flying = *table.Board().View().Owner().Children().back();
    EXPECT_LT(Distance(camera.ToScreen(flying.WorldPosition()), table.Window().WildJokerButtonPosition()), 100);
    table.Run(1);
    table.ExpectTrue("with a joker");
}

TEST_P(PlayTest, AtTheEndOfTheMovesNothingCanBePickedUp) {
    table.World().gameState.currentSteps = 1;
    table.ToStack("a1", 1);
    table.Run(2);
    EXPECT_TRUE(table.Window().result->IsActive());
    table.ToHome("b1", 0);
    table.Run(1);
    table.ExpectTrue("after the end");
    EXPECT_EQ(table.World().gameState.currentSteps, 0);
}

INSTANTIATE_TEST_SUITE_P(Looks, PlayTest, testing::Values(Look::Classic, Look::New),
                         [](const auto& look) { return NameOf(look.param); });

}
}
