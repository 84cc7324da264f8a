#include "Engine/Movement/Properties.h"

#include "Engine/Frame/Frame.h"
#include "Engine/Movement/Flight.h"
#include "Engine/Objects/World.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

struct Light : Component {
    Color color;
};

struct PropertiesTest : testing::Test {
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    World world{frame};
    Tweens tweens{frame};
    Object& card = world.Root().AddChild("card");
    std::string log;
    std::function<void(Ending)> logEnd = [this](Ending how) { log += std::to_string(static_cast<int>(how)); };
};

TEST_F(PropertiesTest, ObjectsAndTheirComponentsCanBeAnimated) {
    Light& light = card.Add<Light>();
    world.Root().SetPosition(Vector2{5, 0});
    tweens.To(PositionOf(card), {0, 4, 1}, 1);
    tweens.To(ScaleOf(card), {2, 2, 2}, 1);
    tweens.To(RotationOf(card), {0, -90, 0}, 1);
    tweens.To(MemberOf(light, &Light::color), {.a = 0}, 1).Only(Axes::Alpha);
    frame.Run(1);
    EXPECT_EQ(card.Position(), Vector3(0, 4, 1));
    EXPECT_EQ(card.Scale(), Vector3(2, 2, 2));
    EXPECT_EQ(card.Rotation(), Vector3(0, -90, 0));
    EXPECT_EQ(light.color, (Color{1, 1, 1, 0}));
    tweens.To(WorldPositionOf(card), {5, 0}, 1);
    frame.Run(1);
    EXPECT_EQ(card.Position(), Vector3(0, 0, 1));
}

TEST_F(PropertiesTest, DestroyingAnObjectEndsItsTweensAndDeactivatingItEndsThoseWithWhileActive) {
    Object& parent = world.Root().AddChild("stack");
    card.SetParent(parent);
    tweens.To(PositionOf(card), {1, 1, 0}, 1).WhileActive().OnEnd(logEnd);
    tweens.To(ScaleOf(card), {1, 1, 0}, 1).OnEnd(logEnd);
    frame.Run(0.1);
    parent.SetActive(false);
    EXPECT_EQ(std::exchange(log, {}), std::to_string(static_cast<int>(Ending::Inactive)));
    parent.Destroy();
    EXPECT_EQ(std::exchange(log, {}), std::to_string(static_cast<int>(Ending::TargetDestroyed)));
    frame.Run(1);
}

TEST_F(PropertiesTest, FlyMovesInAnArcEvenWhileTheGameIsPaused) {
    frame.SetTimeScale(0);
    world.Root().SetPosition(Vector2{5, 5});
    float progress = 0;
    Fly(tweens, card, {0, 0}, {100, 0}, 1, 80, [&](float part) { progress = part; }).OnEnd(logEnd);
    frame.Run(0.5);
    EXPECT_EQ(progress, 0.5f);
    EXPECT_EQ(card.WorldPosition(), (Vector2{50, 40}));
    frame.Run(0.5);
    EXPECT_EQ(card.WorldPosition(), (Vector2{100, 0}));
    EXPECT_EQ(log, std::to_string(static_cast<int>(Ending::Completed)));
}

TEST_F(PropertiesTest, AKillCallbackMayDestroyTheObjectThatIsBeingDeactivated) {
    tweens.To(PositionOf(card), {1, 1, 0}, 1).WhileActive().OnKill([&] { card.Destroy(); });
    tweens.To(ScaleOf(card), {1, 1, 0}, 1).WhileActive().OnEnd(logEnd);
    card.SetActive(false);
    EXPECT_EQ(log, std::to_string(static_cast<int>(Ending::TargetDestroyed)));
    frame.Run(1);
    EXPECT_TRUE(world.Root().Children().empty());
}

}
}
