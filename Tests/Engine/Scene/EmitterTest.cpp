#include "Engine/Drawing/Sprite.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"
#include "Engine/Scene/ParticleRenderer.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct EmitterTest : testing::Test, ISpriteSource {
    const Drawing::Sprite* FindSprite(std::string_view name) const override { return name == "spark" ? &spark : nullptr; }

    ParticleRenderer& MakeEmitter(Object& parent) {
        Object& object = parent.AddChild("emitter");
        object.SetActive(false);
        auto& emitter = object.Add<ParticleRenderer>(scene, frame);
        emitter.sprites = {"spark"};
        return emitter;
    }

    Drawing::Sprite spark{.source = {0, 0, 10, 10}};
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    Scene scene{{"Default"}, *this};
    World world{frame};
};

TEST_F(EmitterTest, BurstsAndTheRateCreateParticlesThatExpire) {
    auto& emitter = MakeEmitter(world.Root());
    emitter.bursts = {{0, 5}, {0.5f, 3}};
    emitter.rate = 10;
    emitter.life = {0.35f};
    emitter.Owner().SetActive(true);
    EXPECT_EQ(emitter.Count(), 5u);
    for (int i = 0; i < 2; ++i) frame.Run(0.125);
    EXPECT_EQ(emitter.Count(), 7u);
    for (int i = 0; i < 2; ++i) frame.Run(0.125);
    EXPECT_EQ(emitter.Count(), 3u + 4u);
    for (int i = 0; i < 12; ++i) frame.Run(0.125);
    EXPECT_FALSE(emitter.IsPlaying());
}

TEST_F(EmitterTest, FewerUpdatesPerSecondCreateTheSameNumberOfParticles) {
    auto& emitter = MakeEmitter(world.Root());
    emitter.rate = 8;
    emitter.loops = true;
    emitter.life = {10};
    emitter.steps = 2;
    emitter.Owner().SetActive(true);
    std::string counts;
    for (int i = 0; i < 8; ++i) {
        frame.Run(0.125);
        counts += std::to_string(emitter.Count());
    }
    EXPECT_EQ(counts, "00044448");
}

TEST_F(EmitterTest, AnEmitterNeverExceedsItsMaximumNumberOfParticles) {
    auto& emitter = MakeEmitter(world.Root());
    emitter.bursts = {{0, 100}};
    emitter.rate = 1000;
    emitter.most = 20;
    emitter.Owner().SetActive(true);
    frame.Run(0.1);
    EXPECT_EQ(emitter.Count(), 20u);
}

TEST_F(EmitterTest, PlayStopAndClearAlsoApplyToTheEmittersOfChildren) {
    auto& whole = MakeEmitter(world.Root());
    auto& part = MakeEmitter(whole.Owner());
    for (auto* emitter : {&whole, &part}) {
        emitter->rate = 100;
        emitter->loops = true;
        emitter->playsAtOnce = false;
        emitter->Owner().SetActive(true);
    }
    frame.Run(0.1);
    EXPECT_FALSE(part.IsPlaying());
    whole.Play();
    frame.Run(0.1);
    EXPECT_GT(part.Count(), 5u);

    whole.Stop();
    const size_t flying = part.Count();
    frame.Run(0.1);
    EXPECT_EQ(part.Count(), flying);
    whole.Clear();
    EXPECT_FALSE(whole.IsPlaying() || part.IsPlaying());
}

}
}
