#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Engine::Vector2;

struct HintViewSystemTest : testing::Test {
    static Engine::Object* Hint(BoardTable& table, const char* name) {
        Engine::Object* found = nullptr;
        for (const auto& child : table.Board().View().Owner().Children()) {
            if (child->Find(name)) found = child.get();
        }
        return found;
    }
    static Engine::Object* MoveHint(BoardTable& table) { return Hint(table, "Cards"); }
};

TEST_F(HintViewSystemTest, TheHintedCardsFlyToTheirTargetUntilThePlayerActs) {
    BoardTable table("stock b2 | home A | home B | stack ?b1 a1 a2 | stack b3");
    table.Run(1.5);
    table.Window().OnHintUsed.Fire();
    table.Run(0.1);
    ASSERT_TRUE(MoveHint(table));
    EXPECT_EQ(MoveHint(table)->Find("Cards")->Children().size(), 2u);
    table.Run(2.2);
    EXPECT_EQ(MoveHint(table)->WorldPosition(), table.Board().View().HomeSlot(0).Owner().WorldPosition());

    table.ToStack("b3", 0);
    EXPECT_FALSE(MoveHint(table));
}

TEST_F(HintViewSystemTest, TheStockIsHintedIfNoCardCanBeMoved) {
    BoardTable table("stock A a1 B C | home | stack b1 | stack c1");
    table.Run(1.5);
    table.Window().OnHintUsed.Fire();
    table.Run(0.1);
    EXPECT_FALSE(MoveHint(table));
    EXPECT_TRUE(Hint(table, "Card"));
}

}
}
