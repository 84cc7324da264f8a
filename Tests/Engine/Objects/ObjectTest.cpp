#include "Engine/Objects/Object.h"

#include <gtest/gtest.h>

#include "Engine/Frame/Frame.h"
#include "Engine/Objects/World.h"

namespace Engine {
namespace {

struct ObjectTest : testing::Test {
    ManualClock clock;
    ErrorReporter errors{[](std::exception_ptr error) { std::rethrow_exception(error); }};
    Frame frame{clock, errors};
    World world{frame};
    std::string log;

    struct Logs : Component {
        Logs(std::string& logText, std::string logName) : log(logText), name(std::move(logName)) {}
        void OnAwake() override { log += name + ":awake "; }
        void OnEnable() override { log += name + ":on "; }
        void OnDisable() override { log += name + ":off "; }
        void OnDestroy() override { log += name + ":end "; }
        std::string& log;
        std::string name;
    };
};

TEST_F(ObjectTest, ParentsAreAwakenedFirstAndDestroyedLast) {
    Object& parent = world.Root().AddChild("parent");
    parent.SetActive(false);
    Object& child = parent.AddChild("child");
    parent.Add<Logs>(log, "p");
    child.Add<Logs>(log, "c");
    EXPECT_EQ(log, "");
    parent.SetActive(true);
    child.SetActive(false);
    EXPECT_EQ(log, "p:awake p:on c:awake c:on c:off ");
    log.clear();
    const Handle<Object> handle(child);
    parent.Destroy();
    EXPECT_EQ(log, "p:off c:end p:end ");
    EXPECT_FALSE(handle);
    frame.Run(0.02);
    EXPECT_TRUE(world.Root().Children().empty());
}

TEST_F(ObjectTest, AnObjectMayDestroyItselfInACallback) {
    struct Ends : Component {
        void OnEnable() override {
            value = 1;
            Owner().Destroy();
            value = 2;  // the memory is not freed yet
        }
        int value = 0;
    };
    world.Root().AddChild("a").Add<Ends>();
    world.Root().AddChild("b").AddChild("c").Add<Ends>();
    EXPECT_EQ(world.Root().Children().size(), 1u);
    EXPECT_TRUE(world.Root().Find("b")->Children().empty());
}

TEST_F(ObjectTest, AChildMayDestroyItselfWhileItsParentIsDestroyed) {
    struct Ends : Component {
        void OnDisable() override { Owner().Destroy(); }
    };
    Object& parent = world.Root().AddChild("parent");
    parent.AddChild("a").Add<Ends>();
    parent.AddChild("b").Add<Logs>(log, "b");
    log.clear();
    parent.Destroy();
    EXPECT_EQ(log, "b:off b:end ") << "the next child is still notified";
}

TEST_F(ObjectTest, ChildrenMoveWithTheirParentButCanKeepTheirPlaceUnderANewParent) {
    Object& table = world.Root().AddChild("table");
    Object& hand = world.Root().AddChild("hand");
    Object& card = table.AddChild("card");
    card.SetPosition(Vector2{1, 2});
    EXPECT_EQ(card.WorldPosition(), (Vector2{1, 2}));
    table.SetPosition(Vector2{10, 0});
    EXPECT_EQ(card.WorldPosition(), (Vector2{11, 2}));

    hand.SetPosition(Vector2{-3, 4});
    hand.SetRotation({0, 0, 90});
    hand.SetScale(2);
    card.SetParent(hand, Keep::WorldPlace);
    const Matrix3x2 matrix = card.WorldMatrix();
    EXPECT_NEAR(matrix.tx, 11, 1e-4);
    EXPECT_NEAR(matrix.ty, 2, 1e-4);
    EXPECT_NEAR(matrix.a, 1, 1e-4);
    EXPECT_NEAR(matrix.b, 0, 1e-4);
}

TEST_F(ObjectTest, AChildCanFaceTheViewerWhileItsParentIsSeenEdgeOn) {
    Object& sign = world.Root().AddChild("sign");
    Object& text = sign.AddChild("text").AddChild("letters");
    text.SetPosition(Vector3(0, 2, 0));
    sign.SetRotation({0, 90, 0});
    EXPECT_EQ(text.WorldMatrix().Determinant(), 0);
    text.SetRotation({0, -90, 0});
    EXPECT_EQ(text.WorldMatrix(), Matrix3x2::Move({0, 2}));
    EXPECT_EQ(text.AddChild("i").WorldMatrix(), Matrix3x2::Move({0, 2}));
    sign.SetRotation({});
    EXPECT_EQ(text.WorldMatrix().Determinant(), 0);
}

TEST_F(ObjectTest, FindFollowsAPathInWhichTwoStarsStandForAnyDepth) {
    Object& screen = world.Root().AddChild("screen");
    Object& panel = screen.AddChild("panel");
    Object& other = screen.AddChild("panel");
    Object& play = other.AddChild("buttons").AddChild("play");
    EXPECT_EQ(screen.Find("panel/buttons/play"), &play);
    EXPECT_EQ(panel.Find("../panel/buttons/play"), &play);
    EXPECT_EQ(screen.Find("play"), nullptr);
    EXPECT_EQ(screen.Find("**/play"), &play);
    EXPECT_EQ(world.Root().Find("screen/**/buttons/play"), &play);
    EXPECT_EQ(panel.Find("**/play"), nullptr);
}

TEST_F(ObjectTest, SiblingsCanBeReordered) {
    for (const char* name : {"a", "b", "c", "d"}) world.Root().AddChild(name);
    const auto order = [&] {
        std::string names;
        for (const auto& child : world.Root().Children()) names += child->Name();
        return names;
    };
    world.Root().Find("a")->SetAsLastSibling();
    EXPECT_EQ(order(), "bcda");
    world.Root().Find("d")->SetSiblingIndex(0);
    EXPECT_EQ(order(), "dbca");
    EXPECT_EQ(world.Root().Find("c")->SiblingIndex(), 2u);
}

}
}
