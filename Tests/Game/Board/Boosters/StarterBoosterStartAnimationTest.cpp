#include "Game/Board/Boosters/StarterBoosterStartAnimation.h"

#include <gtest/gtest.h>

#include "Tests/Game/Board/BoardApplication.h"

namespace Game::Board {
namespace {

struct StarterBoosterStartAnimationTest : testing::Test {
    Engine::Task<> Show(bool isMagnetEnabled) {
        hasEnded =
            co_await animation.Play({.isMagnetEnabled = isMagnetEnabled, .onAddedToStock = [this] { ++added; }}, audio);
    }

    BoardApplication game;
    Engine::Sound::Mixer mixer;
    Services::Audio::AudioSourceManager audio{mixer};
    StarterBoosterStartAnimation& animation =
        *game.application.templates.Create("Board/Boosters/Start", game.application.world.Root())
             .Get<StarterBoosterStartAnimation>();
    int added = 0;
    std::optional<bool> hasEnded;
};

TEST_F(StarterBoosterStartAnimationTest, TheBoostersFlyIntoTheStock) {
    const Engine::Task<> show = Show(true);
    game.Run(0.3);
    EXPECT_EQ(added, 0);
    game.Run(4);
    EXPECT_EQ(added, 1);
    EXPECT_EQ(hasEnded, true);
    EXPECT_FALSE(animation.Owner().IsActive());
}

TEST_F(StarterBoosterStartAnimationTest, ASkippedAnimationAddsTheBoostersOnce) {
    const Engine::Task<> show = Show(true);
    game.Run(0.3);
    animation.Skip();
    game.Run(4);
    EXPECT_EQ(added, 1);
    EXPECT_EQ(hasEnded, true);
}

TEST_F(StarterBoosterStartAnimationTest, WithoutBoostersTheAnimationEndsAtOnce) {
    const Engine::Task<> show = Show(false);
    EXPECT_EQ(hasEnded, true);
    EXPECT_EQ(added, 0);
}

}
}
