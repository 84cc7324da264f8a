#include "Game/Board/Cards/Card.h"

#include <gtest/gtest.h>

#include "Tests/Game/Board/BoardApplication.h"

namespace Game::Board {
namespace {

using Core::operator|;
using enum Core::CardState;
using Engine::Vector2;
using Engine::Math::Distance;

struct CardTest : testing::Test {
    CardTest() {
        card.PlaceOn(table, {0, 0}, 1);
        card.ChangeState(Hidden);
    }
    bool Shows(const char* part) { return card.body->Owner().Find(part)->IsActive(); }
    Vector2 SeenAt() { return card.picture->WorldPosition(); }

    BoardApplication game;
    Engine::Object& table = game.application.world.Root().AddChild("Table");
    Card& card = *game.application.templates.Create("Board/WordCard", table).Get<Card>();
};

TEST(CardSideTest, TheStateOfACardDecidesWhichSideIsShown) {
    constexpr struct {
        Core::CardState state;
        CardSide side;
    } cases[] = {
        {Invisible, CardSide::None},
        {Stock, CardSide::None},
        {Hidden | Stock, CardSide::None},
        {Hidden, CardSide::Back},
        {Hidden | Locked, CardSide::Back},
        {Above, CardSide::Front},
        {Available | Above, CardSide::Front},
        {Locked | Above, CardSide::Locked},
        {Available | Under | PlayStack, CardSide::Strip},
        {Locked | Under | PlayStack, CardSide::Strip},
        {HomeCategory | Under, CardSide::Strip},
        {Stock | Under, CardSide::Edge},
    };
    for (const auto& [state, side] : cases) EXPECT_EQ(SideOf(state), side) << static_cast<int>(state);
}

TEST_F(CardTest, ATurningCardShowsItsOtherSideHalfway) {
    card.TurnTo(Available | Above);
    EXPECT_TRUE(Shows("Back"));
    game.Run(0.2);
    EXPECT_TRUE(Shows("Front"));
    EXPECT_FALSE(Shows("Back"));

    // If another animation interrupts the turn, the card shows its new side at once.
    card.TurnTo(Hidden);
    card.Play("Shake");
    EXPECT_TRUE(Shows("Back"));
}

TEST_F(CardTest, AFlyingCardDoesNotJumpWhenItsTargetChanges) {
    card.TravelTo(table, {5, 0}, 2);
    EXPECT_EQ(card.Owner().WorldPosition(), (Vector2{5, 0}));
    EXPECT_EQ(SeenAt(), (Vector2{0, 0}));
    game.Run(0.1);
    const Vector2 underWay = SeenAt();
    EXPECT_GT(underWay.x, 1);

    card.TravelTo(table, {0, 4}, 3);
    EXPECT_LT(Distance(SeenAt(), underWay), 0.01f);
    game.Run(0.5);
    EXPECT_EQ(SeenAt(), (Vector2{0, 4}));
}

}
}
