#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Engine::Vector2;

struct NewBoardTest : testing::Test {
    void Touch(std::string_view card) {
        finger = table.Show(card).Owner().WorldPosition() + Vector2{0, 1.6f};
        table.game.application.touches.Down(0, table.Board().View().camera->ToScreen(finger));
    }
    void DragBy(Vector2 way) {
        finger += way;
        table.game.application.touches.Move(0, table.Board().View().camera->ToScreen(finger));
    }
    void Release() { table.game.application.touches.Up(0, table.Board().View().camera->ToScreen(finger)); }

    float SeenHeight(std::string_view card) { return table.Show(card).picture->WorldPosition().y; }
    Slot& HomeSlot(int index) { return table.Board().View().HomeSlot(index); }

    static constexpr Vector2 Column{BoardView::SlotDistance, 0};

    BoardTable table{"stock d1 d2 | home | home A | stack ?b4 a1 a2 a3 | stack b1 b2 b3 | stack C | stack ?d3 ?d4 a4",
                     {},
                     100,
                     Look::New};
    Vector2 finger;
};

TEST_F(NewBoardTest, TheCardsFlyToTheirPlacesFromBelowTheScreen) {
    const auto& camera = *table.Board().View().camera;
    for (const char* card : {"a1", "b4", "C"}) EXPECT_LT(SeenHeight(card), camera.Owner().WorldPosition().y - camera.size);
    EXPECT_EQ(table.Board().View().stock->CardsShown(), 0);
    table.Run(2);
    table.ExpectMatchesRules("after the deal");
    EXPECT_EQ(table.Board().View().stock->CardsShown(), 2);
}

TEST_F(NewBoardTest, TheWindowCanChangeItsSizeWhileAResumedLevelIsDealt) {
    BoardTable resumed{"stock c1 | waste b1 b2 b3 | home | stack a1", {}, 100, Look::New};
    resumed.Run(0.6);
    resumed.game.application.window.Resize(1536, 2048);
    resumed.Run(2);
    resumed.ExpectMatchesRules("after the deal");
}

TEST_F(NewBoardTest, AStackDoesNotMoveWhileACardIsHeldOverIt) {
    table.Run(2);
    const float usual = SeenHeight("b3");
    Touch("C");
    DragBy(-1 * Column);
    table.Run(0.5);
    EXPECT_FLOAT_EQ(SeenHeight("b3"), usual);
    Release();
    table.Run(0.5);
    table.ExpectMatchesRules("after the card was put back");
}

TEST_F(NewBoardTest, ADraggedGroupOfCardsIsCompactUntilItIsPlaced) {
    table.Run(2);
    EXPECT_NEAR(SeenHeight("a1") - SeenHeight("a3"), 1.5f, 0.01f);
    Touch("a1");
    table.Run(0.5);
    EXPECT_NEAR(SeenHeight("a1") - SeenHeight("a3"), 0.4f, 0.05f);

    DragBy(3 * Column);
    table.Run(0.5);
    Release();
    table.Run(0.12);
    EXPECT_NEAR(SeenHeight("a1"), table.Show("a1").Owner().WorldPosition().y, 0.01f);
    EXPECT_NEAR(SeenHeight("a1") - SeenHeight("a3"), 0.4f, 0.1f);
    table.Run(1);
    table.ExpectMatchesRules("after the move");
}

TEST_F(NewBoardTest, AnEmptySlotLightsUpWhileACardIsHeldOverIt) {
    table.Run(2);
    Touch("C");
    DragBy(HomeSlot(0).Owner().WorldPosition() - table.Show("C").Owner().WorldPosition());
    table.Run(0.15);
    EXPECT_EQ(HomeSlot(0).light->Current().name, "Dark");
    table.Run(0.1);
    EXPECT_EQ(HomeSlot(0).light->Current().name, "Lit");
    Release();
    table.Run(0.1);
    EXPECT_EQ(HomeSlot(0).light->Current().name, "Dark");
}

TEST_F(NewBoardTest, AnEmptySlotShowsThatItRefusesACard) {
    table.Run(2);
    table.ToHome("b3", 0);
    table.Run(0.1);
    EXPECT_EQ(HomeSlot(0).light->Current().name, "Refused");
}

}
}
