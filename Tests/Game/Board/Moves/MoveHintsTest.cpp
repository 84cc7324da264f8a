#include "Game/Board/Moves/MoveHints.h"

#include <gtest/gtest.h>

#include "Tests/Game/Core/TestTable.h"

namespace Game::Board {
namespace {

struct MoveHintsTest : testing::Test {
    std::string_view AfterMove(std::string_view card, std::string_view target, Look look = Look::Classic) {
        const Core::CardHandle cardID = table.Card(card);
        const Core::ContainerHandle source = table.World().cardEntities[cardID].containerID;
        const auto move = Core::CardEventData::Move(cardID, source, table.Container(target));
        return TextOf(FindMoveHint(table.World(), {}, move, look));
    }
    std::string_view AfterTouch(std::string_view card) { return TextOf(FindTouchHint(table.World(), table.Card(card))); }

    static std::string_view TextOf(const std::optional<MoveHint>& hint) { return hint ? hint->text : ""; }

    Core::TestTable table{
        "stock | waste d^ | home | home B | stack ?c1 a3=3 | stack A a1=1 | stack D | stack b1 | "
        "stack @ | stack c^ | stack c2!Y2 | stack | stack +"};
};

TEST_F(MoveHintsTest, ARefusedMoveIsExplained) {
    constexpr struct {
        std::string_view card, target, hint;
    } cases[] = {
        {"b1", "stack0", "MoveHints/WordToWord"},
        {"b1", "home0", "MoveHints/WordToHome"},
        {"b1", "stack2", "MoveHints/WordToCategory"},
        {"D", "stack3", "MoveHints/CategoryToWord"},
        {"b1", "stack5", "MoveHints/PuzzleCard5"},
        {"b1", "stack6", "MoveHints/Lockers2"},
        {"@", "stack6", "MoveHints/Lockers3"},
        {"@", "home0", "Tutorial/Hint7"},
        {"c^", "home1", "MoveHints/PuzzleCard1"},
        {"c^", "stack3", "MoveHints/PuzzleCard2"},
        {"d^", "stack5", "MoveHints/PuzzleCard3"},
        {"c^", "waste", "MoveHints/PuzzleCard4"},
        {"c^", "stack6", "MoveHints/PuzzleCard6"},
        {"+", "stack4", "MoveHints/StarterBooster1"},
        {"+", "stack7", "MoveHints/StarterBooster2"},
        {"+", "stack2", "MoveHints/StarterBooster3"},
        // No explanation if the card returns to its own place, if a word is dropped on the waste, or if a category is
        // dropped on the home slot of another category.
        {"b1", "stack3", ""},
        {"b1", "waste", ""},
        {"D", "home1", ""},
    };
    for (const auto& [card, target, hint] : cases) EXPECT_EQ(AfterMove(card, target), hint) << card << " to " << target;
}

TEST_F(MoveHintsTest, OnlyTheClassicLookHasHintsAboutTheOrderOfWords) {
    EXPECT_EQ(AfterMove("a1", "stack0"), "MoveHints/Ordered1");
    EXPECT_EQ(AfterMove("a1", "stack0", Look::New), "");
}

TEST_F(MoveHintsTest, ATouchExplainsWhyACardCannotBeMoved) {
    EXPECT_EQ(AfterTouch("c2"), "MoveHints/Lockers1");
    EXPECT_EQ(AfterTouch("@"), "Tutorial/Hint8");
    EXPECT_EQ(AfterTouch("c1"), "");
    EXPECT_EQ(AfterTouch("b1"), "");
}

}
}
