#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Engine::Vector2;

TEST(StackSpacingTest, OnlyTheTopCardsOfAHighStackAreSpreadOut) {
    constexpr struct {
        int position, cards;
        Look look;
        float offset;
    } cases[] = {
        {9, 10, Look::Classic, 7.65f}, {3, 20, Look::Classic, 0},      {4, 20, Look::Classic, 0},
        {9, 20, Look::Classic, 1},     {10, 20, Look::Classic, 1.28f}, {19, 20, Look::Classic, 8.93f},
        {6, 7, Look::New, 4.5f},       {1, 12, Look::New, 0},          {4, 12, Look::New, 0.6f},
        {5, 12, Look::New, 0.88f},     {11, 12, Look::New, 5.38f},
    };
    for (const auto& [position, cards, look, offset] : cases) {
        EXPECT_NEAR(CalculateCardOffsetY(position, cards, look), offset, 0.001f)
            << position << " of " << cards << ", " << NameOf(look);
    }
}

struct Shape {
    int width, height;
};
struct BoardFittingTest : testing::TestWithParam<Shape> {};

TEST_P(BoardFittingTest, TheWholeBoardIsVisibleBetweenTheHeaderAndTheBoosters) {
    struct Case {
        std::string_view layout;
        Look look;
    };
    constexpr std::string_view highStack = "stock b1 | home | stack a1 a2 a3 a4 a5 a6 a7 a8 a9 a10 a11 a12 a13 a14 a15 a16";
    for (const auto& [layout, look] :
         {Case{highStack, Look::Classic},
          {highStack, Look::New},
          {"stock b1 | home | home | home | home | home | stack | stack | stack | stack | stack a1", Look::Classic}}) {
        SCOPED_TRACE(NameOf(look));
        BoardTable table(layout, {}, 100, look, GetParam().width, GetParam().height);
        table.Run(2);

        const BoardView& board = table.Board().View();
        const auto window = table.Window().RequestGameplayWindowParameters();
        const float pixel = static_cast<float>(GetParam().height) / window.canvasHeight;
        const float top = static_cast<float>(GetParam().height) + window.gameAreaUpperBorderOffsetY * pixel;
        auto& boosterCount = *table.game.application.world.Root().Find("**/Boosters/**/Hint/Count");
        boosterCount.SetActive(true);
        table.game.application.interface.LayOut();
        const float bottom = boosterCount.Get<Engine::Area>()->WindowRect().Top();
        const auto expectSeen = [&](Vector2 place) {
            for (const Vector2 corner : {place - Card::Size / 2, place + Card::Size / 2}) {
                const Vector2 seen = board.camera->ToScreen(corner);
                EXPECT_GE(seen.x, 0);
                EXPECT_LE(seen.x, static_cast<float>(GetParam().width));
                EXPECT_GE(seen.y, bottom);
                EXPECT_LE(seen.y, top);
            }
        };
        expectSeen(board.stock->Owner().WorldPosition());
        expectSeen(board.HomeSlot(0).Owner().WorldPosition());
        expectSeen(board.HomeSlot(board.HomeSlotCount() - 1).Owner().WorldPosition());
        expectSeen(board.PlayStack(board.PlayStackCount() - 1).Owner().WorldPosition());
        for (const CardViewEntity& card : table.Board().World().cardViewEntities) {
            if (card.cardView->IsVisible()) expectSeen(card.cardView->Owner().WorldPosition());
        }
    }
}

TEST(BoardGroundTest, ItCoversAMaximisedWindowAndIsAsBeforeAfterwards) {
    BoardTable table("stock b1 | home | stack a1");
    const BoardView& board = table.Board().View();
    const auto width = [&] { return board.ground->size.x * board.ground->Owner().Scale().x; };
    table.Run(2);
    const float before = width();
    table.game.application.window.Resize(1920, 1080);
    table.Run(0.1);
    EXPECT_GE(width(), 2 * board.camera->size * board.camera->Aspect());
    table.game.application.window.Resize(1080, 1920);
    table.Run(0.1);
    EXPECT_FLOAT_EQ(width(), before);
}

INSTANTIATE_TEST_SUITE_P(Screens, BoardFittingTest,
                         testing::Values(Shape{1080, 1920}, Shape{1080, 2400}, Shape{1536, 2048}, Shape{1920, 1080}),
                         [](const auto& info) {
                             return std::to_string(info.param.width) + "x" + std::to_string(info.param.height);
                         });

}
}
