#include "Game/Board/Hints/MissedValidMoveHintHelper.h"

#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

TEST(MissedValidMoveHintTest, OnlyAMoveToAMatchingStackOrCategoryCountsAsMissed) {
    constexpr struct {
        const char* layout;  // the tested card is a1
        bool canBeMoved;
    } cases[] = {
        {"stock b1 | waste a1 | home | stack a2 | stack B A", true},
        {"stock b1 | waste a1 | home | stack | stack B A b2", false},    // an empty stack does not count
        {"stock b1 | waste a1 | home | stack b2 @ | stack B A", false},  // a joker does not count
        {"stock b1 | waste a1 | home | stack b2 A | stack B", false},    // no card goes on a category card in a stack
        {"stock b1 | waste a1 | home A | stack b2 | stack B", true},
        {"stock b1 | waste a1 | home B | stack b2 | stack A", false},
        {"stock b1 | waste a1=2 | home A | stack b2 | stack B a2=1", false},  // a2 must be placed before a1
        {"stock b1 | waste a1=2 | home B | stack b2 | stack A a2=3", true},
    };
    for (const auto& [layout, canBeMoved] : cases) {
        BoardTable table(layout);
        const Core::CardEntity& card = table.World().cardEntities[table.Find("a1")];
        EXPECT_EQ(MissedValidMoveHintHelper::CanCardBeMoved(table.World(), card), canBeMoved) << layout;
    }
}

TEST(MissedValidMoveHintTest, ACardWithAMissedMoveHopsUntilThePlayerActs) {
    BoardTable table("stock b1 b3 | waste a1 | home | stack a2 | stack B A b2");
    table.Run(1.5);
    const auto isHopping = [&] { return table.Board().World().missedValidMoveHintViewEntity.Length() > 0; };
    table.Draw();
    table.Run(0.6);
    EXPECT_TRUE(isHopping());
    EXPECT_EQ(table.TextOf("Box/Text"), "That card had a place to go!");
    table.Undo();
    table.Run(0.1);
    EXPECT_FALSE(isHopping());
}

}
}
