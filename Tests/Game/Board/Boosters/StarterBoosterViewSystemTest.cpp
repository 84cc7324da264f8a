#include "Tests/Game/Board/BoardTable.h"

namespace Game::Board {
namespace {

using Core::BoosterType;
using Core::ContainerType;
using Core::LogicWorld;
using Engine::Vector2;

const SingleLevel::LevelExtras Both{.boosters = {BoosterType::Magnet, BoosterType::Hammer}};
constexpr double SecondsToDeal = 1.5;
constexpr double SecondsAtWork = 3;

constexpr struct {
    const char* layout;
    std::string_view booster;
    ContainerType type;
    int index;
} Positions[] = {
    {"stock A a3 | waste a4 + | home | stack a1 | stack ?a2 b1 | stack b2 a5", LogicWorld::MagnetID,
     ContainerType::PlayStack, 0},
    {"stock A a3 | waste a4 + | home | stack a1 | stack ?a2 b1 | stack b2", LogicWorld::MagnetID, ContainerType::PlayStack,
     0},
    {"stock A a3 | waste b1 + | home | stack a1 | stack b2", LogicWorld::MagnetID, ContainerType::PlayStack, 0},
    {"stock | waste + | home A a1 | stack ?a2 b1 | stack b2", LogicWorld::MagnetID, ContainerType::Home, 0},
    {"stock A a_ | waste + | home | stack a^ | stack", LogicWorld::MagnetID, ContainerType::PlayStack, 0},
    {"stock A | waste + | home | stack a1 | stack ?a^ b1 | stack ?a_ b2", LogicWorld::MagnetID, ContainerType::PlayStack, 0},
    {"stock A | waste + | home | stack a1 | stack b1!Y2 | stack ?a^'Y1 b2 | stack ?a_'Y1 b3", LogicWorld::MagnetID,
     ContainerType::PlayStack, 0},
    {"stock A | waste + | home | stack a1!Y1 | stack ?b1'Y1 b2", LogicWorld::MagnetID, ContainerType::PlayStack, 0},
    {"stock A | waste % | home | stack ?b1 a1 | stack b2", LogicWorld::HammerID, ContainerType::PlayStack, 0},
    {"stock A | waste b3 b4 % | home | stack ?b1 a1 | stack b2", LogicWorld::HammerID, ContainerType::PlayStack, 0},
    {"stock A | waste % | home | stack a1!Y1 | stack ?b1'Y1 b2", LogicWorld::HammerID, ContainerType::PlayStack, 0},
};

struct StarterBoosterViewSystemTest : testing::TestWithParam<Look> {
    static BoardTable Deal(const char* layout) {
        return BoardTable(std::string(layout) + " | stack ?Z z1 | stack z2", Both, 100, GetParam());
    }
};

TEST_P(StarterBoosterViewSystemTest, TheBoardMatchesTheRulesAfterEachBooster) {
    for (const auto& position : Positions) {
        BoardTable table = Deal(position.layout);
        table.Run(SecondsToDeal);
        table.Move(position.booster, position.type, position.index);
        table.Run(SecondsAtWork);
        table.ExpectMatchesRules(std::string("after ") + position.layout);
    }
}

TEST_P(StarterBoosterViewSystemTest, ABoosterCanBeUndoneDuringItsAnimation) {
    for (const auto& position : Positions) {
        for (const double seconds : {0.1, 0.8, SecondsAtWork}) {
            BoardTable table = Deal(position.layout);
            table.Run(SecondsToDeal);
            table.Move(position.booster, position.type, position.index);
            table.Run(seconds);
            table.Undo();
            table.Run(SecondsAtWork);
            table.ExpectMatchesRules("undone after " + std::to_string(seconds) + " seconds, in " + position.layout);
        }
    }
}

TEST_P(StarterBoosterViewSystemTest, ACardStaysInItsPlaceUntilTheMagnetPullsIt) {
    BoardTable table = Deal("stock A a3 | waste + | home | stack a1 | stack b2 a5");
    table.Run(SecondsToDeal);
    const Vector2 place = table.Show("a5").picture->WorldPosition();
    table.ToStack(LogicWorld::MagnetID, 0);
    table.Run(0.3);
    EXPECT_EQ(table.Show("a5").picture->WorldPosition(), place);
    EXPECT_EQ(SideOf(table.Show("a1").State()), CardSide::Front) << "a1 shows its whole face until a5 lies on it";
    table.Run(1);
    EXPECT_GT(Distance(table.Show("a5").picture->WorldPosition(), place), 1);
}

TEST_P(StarterBoosterViewSystemTest, PuzzleHalvesStayInTheirPlacesUntilTheMagnetPullsThem) {
    for (const char* layout : {"stock A | waste + | home | stack a1 | stack ?a^ b1 | stack ?a_ b2",
                               "stock A | waste + | home | stack a^ | stack b1 a_ | stack b2"}) {
        BoardTable table = Deal(layout);
        table.Run(SecondsToDeal);
        const Vector2 place = table.Show("a_").picture->WorldPosition();
        table.ToStack(LogicWorld::MagnetID, 0);
        table.Run(0.3);
        EXPECT_TRUE(table.Show("a^").IsVisible()) << layout;
        EXPECT_TRUE(table.Show("a_").IsVisible()) << layout;
        EXPECT_EQ(table.Show("a_").picture->WorldPosition(), place) << layout;
        EXPECT_FALSE(table.Show("a*").IsVisible()) << layout;
    }
}

TEST_P(StarterBoosterViewSystemTest, ACardTurnsOverWhenTheHammerHitsTheCardOnTopOfIt) {
    BoardTable table = Deal("stock A | waste % | home | stack ?b1 a1 | stack b2");
    table.Run(SecondsToDeal);
    table.Board().Table().LayOut(table.World().cardEntities[table.Find("a1")].containerID);
    table.ToStack(LogicWorld::HammerID, 0);
    table.Run(0.5);
    EXPECT_EQ(SideOf(table.Show("a1").State()), CardSide::Front);
    EXPECT_EQ(SideOf(table.Show("b1").State()), CardSide::Back);
    EXPECT_EQ(std::ranges::count(table.vibrations, Platform::VibrationType::HeavyImpact), 0);
    table.Run(0.5);
    EXPECT_EQ(SideOf(table.Show("b1").State()), CardSide::Front);
    EXPECT_EQ(std::ranges::count(table.vibrations, Platform::VibrationType::HeavyImpact), 1);
    table.Run(0.4);
    EXPECT_FALSE(table.Show("a1").IsVisible()) << "a1 is in the stock";
}

TEST_P(StarterBoosterViewSystemTest, AStruckCardStaysInTheStock) {
    BoardTable table = Deal("stock A | waste % | home | stack ?b1 a1 | stack b2");
    table.Run(SecondsToDeal);
    table.ToStack(LogicWorld::HammerID, 0);
    const Vector2 stock = table.Board().View().stock->stockCards->WorldPosition();
    bool hasArrived = false;
    for (int frame = 0; frame < 180; ++frame) {
        table.Run(1.0 / 60);
        const float distance = Distance(table.Show("a1").picture->WorldPosition(), stock);
        hasArrived |= distance < 0.3f;
        if (hasArrived) ASSERT_LT(distance, 0.5f);
    }
    EXPECT_TRUE(hasArrived);
}

INSTANTIATE_TEST_SUITE_P(Looks, StarterBoosterViewSystemTest, testing::Values(Look::Classic, Look::New),
                         [](const auto& look) { return NameOf(look.param); });

}
}
