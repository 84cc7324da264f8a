#include <gtest/gtest.h>

#include <random>

#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Game/SingleLevel/LevelInPlay.h"
#include "Tests/Game/Board/BoardApplication.h"
#include "Tests/Game/Board/ExpectBoardMatchesRules.h"

namespace Game::Board {
namespace {

using Core::CardHandle;
using Core::MoveType;
using Engine::Vector2;

struct RandomActionsTest : testing::TestWithParam<Look> {
    void Start(std::string_view id) {
        const auto& entry = levels.Find(id);
        auto [read, readPictures] = levels.Read(entry);
        pictures = readPictures;
        Open(levels.Prepare(read, entry));
    }

    void Open(Core::Levels::LevelDto dealt) {
        SingleLevel::LevelExtras extras{.boosters = {Core::BoosterType::Magnet, Core::BoosterType::Hammer},
                                        .hasGoldenCards = true};
        level.reset();
        level = std::make_unique<SingleLevel::LevelInPlay>(game.application, audio, std::move(dealt), pictures, GetParam(),
                                                           std::move(extras));
        game.application.touches.SetMultiTouch(true);
        recentActions.clear();
    }

    void Restart() {
        recentActions += "closes the level\n";
        const int steps = World().gameState.currentSteps;
        const std::string cards = Cards();
        Open(level->CurrentState());
        recentActions += "opens the level again\n";
        game.Run(FrameTime, FrameTime);
        EXPECT_EQ(World().gameState.currentSteps, steps);
        EXPECT_EQ(Cards(), cards);
    }

    std::string Cards() {
        std::string text;
        for (uint16_t i = 0; i < World().containerEntities.Length(); ++i) {
            text += "\n" + std::to_string(i) + ":";
            for (const CardHandle cardID : World().containerEntities[Core::ContainerHandle{i}].cardList)
                text += " " + World().cardMap.IdOf(cardID);
        }
        return text;
    }

    size_t Below(size_t limit) { return random() % limit; }
    double Between(double least, double most) { return least + (most - least) * static_cast<double>(Below(1000)) / 1000; }
    Core::LogicWorld& World() { return level->Rules().World(); }
    Engine::TouchInput& Touches() { return game.application.touches; }
    Vector2 ToScreen(Vector2 place) { return level->Board().View().camera->ToScreen(place); }

    Vector2 GripOf(CardHandle cardID) {
        return ToScreen(level->Board().Table().CardOf(cardID).Owner().WorldPosition() + Vector2{0.6f, 1.6f});
    }
    Vector2 PlaceOn(Core::ContainerHandle containerID) {
        const Core::ContainerEntity& container = World().containerEntities[containerID];
        const StockContainer& stock = *level->Board().View().stock;
        if (containerID == Core::LogicWorld::StockID) return ToScreen(stock.stockCards->WorldPosition());
        if (containerID == Core::LogicWorld::WasteID) return ToScreen(stock.wasteCards->WorldPosition());
        return container.IsEmpty() ? ToScreen(level->Board().Table().SlotOf(container).Owner().WorldPosition())
                                   : GripOf(container.cardList.back());
    }
    CardHandle AnyCard() { return {static_cast<uint16_t>(Below(World().cardEntities.Length()))}; }
    Core::ContainerHandle AnyPlace() { return {static_cast<uint16_t>(Below(World().containerEntities.Length()))}; }

    void Tap(Vector2 place) {
        Touches().Down(0, place);
        game.Run(Between(0.06, 0.14));
        Touches().Move(0, place + Vector2{6, 4});
        Touches().Up(0, place + Vector2{6, 4});
    }

    void Drag(Vector2 from, Vector2 to) {
        constexpr double habits[] = {0.12, 0.3, 0.3, 0.35, 0.8};
        const double seconds = habits[Below(std::size(habits))] * Between(0.8, 1.2);
        const bool isClumsy = Below(4) == 0;
        const size_t accident = Below(25);
        Touches().Down(0, from);
        for (double time = 0; time < seconds; time += FrameTime) {
            game.Run(FrameTime, FrameTime);
            const float part = Engine::Movement::Evaluate(Engine::Ease::InOutSine, static_cast<float>(time / seconds));
            const Vector2 slip{static_cast<float>(Below(60)), static_cast<float>(Below(60))};
            Touches().Move(0, Lerp(from, to, part) + (isClumsy ? slip : Vector2()));
            if (time < seconds / 2 || time - FrameTime >= seconds / 2) continue;
            if (accident == 0) {
                recentActions += "  and the touch is cancelled\n";
                return Touches().Lose(0);
            }
            if (accident == 1) {
                recentActions += "  and a second finger comes down\n";
                Touches().Down(1, GripOf(AnyCard()));
            }
        }
        Touches().Up(0, to);
        Touches().Up(1, to);
    }

    void DoSomething() {
        const auto& moves = level->Rules().ActionsTree().PossibleMoves();
        const size_t wish = Below(103);
        if (wish >= 100) return Restart();
        if (wish < 60 && !moves.empty()) {
            const Core::MoveData move = moves[Below(moves.size())];
            if (move.moveType == MoveType::StockCard || move.moveType == MoveType::RestoreStock) {
                recentActions += "taps the stock\n";
                return Tap(PlaceOn(Core::LogicWorld::StockID));
            }
            recentActions +=
                "moves " + World().cardMap.IdOf(move.cardID) + " to " + std::to_string(move.targetContainerID.index) + "\n";
            return Drag(GripOf(move.cardID), PlaceOn(move.targetContainerID));
        }
        if (wish < 75) {
            const CardHandle cardID = AnyCard();
            recentActions += "drags " + World().cardMap.IdOf(cardID) + " somewhere\n";
            return Drag(GripOf(cardID), PlaceOn(AnyPlace()));
        }
        if (wish < 85) {
            const CardHandle cardID = AnyCard();
            recentActions += "taps " + World().cardMap.IdOf(cardID) + "\n";
            const int steps = World().gameState.currentSteps;
            const bool isOnStock = World().cardEntities[cardID].containerType == Core::ContainerType::Stock;
            const bool isThere = !isOnStock && level->Board().Table().CardOf(cardID).IsVisible();
            Tap(GripOf(cardID));
            game.Run(FrameTime, FrameTime);
            if (isThere && World().cardEntities[cardID].HasFlag(Core::CardState::Available)) {
                EXPECT_EQ(World().gameState.currentSteps, steps) << "a tap must not use up a move\n" << recentActions;
            }
            return;
        }
        if (wish < 97) {
            recentActions += "taps the undo button\n";
            return Tap(level->GameWindow().Owner().Find("**/Undo")->WorldPosition());
        }
        recentActions += "takes a joker\n";
        Tap(level->Window().WildJokerButtonTransform().WorldPosition());
        game.Run(0.3);
        Tap(PlaceOn(World().playStackContainerEntities[Below(World().playStackContainerEntities.size())]));
    }

    static constexpr double FrameTime = 1.0 / 60;

    BoardApplication game;
    Engine::Sound::Mixer mixer;
    Services::Audio::AudioSourceManager audio{mixer};
    Services::Levels::ShippedLevels levels{"en"};
    std::shared_ptr<const Engine::ISpriteSource> pictures;
    std::unique_ptr<SingleLevel::LevelInPlay> level;
    std::minstd_rand random{11};
    std::string recentActions;
};

TEST_P(RandomActionsTest, TheBoardMatchesTheRulesAfterRandomActions) {
    for (const char* id : {"2", "12", "22", "28", "40", "60", "80"}) {
        Start(id);
        for (int i = 0; i < 150 && World().gameState.currentState == Core::GameplayState::Game; ++i) {
            DoSomething();
            if (Below(3) > 0) {
                game.Run(Between(0.05, 0.4));
                continue;
            }
            game.Run(3);
            ExpectBoardMatchesRules(*level, "in level " + std::string(id) + " after\n" + recentActions);
            if (HasFailure()) return;
            recentActions.clear();
        }
        if (World().gameState.currentState == Core::GameplayState::Game) continue;
        game.Run(6);
        EXPECT_TRUE(level->GameWindow().result->IsActive()) << "level " << id << " after\n" << recentActions;
    }
}

INSTANTIATE_TEST_SUITE_P(Looks, RandomActionsTest, testing::Values(Look::Classic, Look::New),
                         [](const auto& look) { return NameOf(look.param); });

}
}
