#include <gtest/gtest.h>

#include "Game/Services/Content/Levels/ShippedLevels.h"
#include "Game/SingleLevel/LevelInPlay.h"
#include "Game/SingleLevel/TouchPlayer.h"
#include "Tests/Game/Board/BoardApplication.h"

namespace Game::Board {
namespace {

using Core::ContainerType;
using Core::MoveData;

// Each language has its own first level, so the test plays all of them.
struct FirstTutorialTest : testing::TestWithParam<const char*> {
    FirstTutorialTest() {
        const Services::Levels::ShippedLevels levels{GetParam()};
        auto [read, pictures] = levels.Read(levels.Map().front());
        level = std::make_unique<SingleLevel::LevelInPlay>(
            game.application, audio, levels.Prepare(read, levels.Map().front()), pictures, Look::Classic);
        player.emplace(game.application.touches, level->Board(), level->Rules().World());
        game.Run(2);
    }

    Core::LogicWorld& World() { return level->Rules().World(); }
    std::string Text() { return level->GameWindow().TextOf("Box/Text"); }

    void Drag(uint16_t card, ContainerType type, int index) {
        Play({.cardID = {card}, .targetContainerID = *World().FindContainer(type, index)});
    }
    void DragOnto(uint16_t card, uint16_t target) {
        Play({.cardID = {card}, .targetContainerID = World().cardEntities[target].containerID});
    }
    void Play(const MoveData& move) {
        player->Begin(move, {});
        do game.Run(0.02, 0.02);
        while (!player->Advance(0.02));
        game.Run(1);
    }

    BoardApplication game;
    Engine::Sound::Mixer mixer;
    Services::Audio::AudioSourceManager audio{mixer};
    std::unique_ptr<SingleLevel::LevelInPlay> level;
    std::optional<SingleLevel::TouchPlayer> player;
};

TEST_P(FirstTutorialTest, OnlyTheMoveOfTheCurrentStepIsPossible) {
    const int steps = level->Rules().CurrentStepsCount();
    const std::string firstText = Text();
    DragOnto(7, 16);
    Play({.moveType = Core::MoveType::StockCard});
    EXPECT_EQ(level->Rules().CurrentStepsCount(), steps) << "another move was possible";

    Drag(6, ContainerType::Home, 1);
    DragOnto(7, 6);
    DragOnto(9, 7);
    Drag(11, ContainerType::Home, 2);
    DragOnto(13, 11);
    EXPECT_NE(Text(), firstText);
    DragOnto(1, 5);
    DragOnto(2, 1);
    DragOnto(5, 3);
    Play({.moveType = Core::MoveType::StockCard});
    DragOnto(19, 20);
    Play({.moveType = Core::MoveType::StockCard});
    Drag(0, ContainerType::Home, 0);
    DragOnto(3, 0);
    DragOnto(4, 3);
    Drag(14, ContainerType::PlayStack, 0);
    EXPECT_EQ(level->Rules().CurrentStepsCount(), steps - 15);
    EXPECT_EQ(Text(), "Now it's your turn. Have fun!");
}

INSTANTIATE_TEST_SUITE_P(Languages, FirstTutorialTest, testing::Values("en", "de", "es"));

}
}
