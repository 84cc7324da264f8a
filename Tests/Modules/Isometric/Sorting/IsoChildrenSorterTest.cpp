/*
 * Plays small scenes frame by frame and checks the drawing orders, lifts, depths and warnings that
 * come from the sorter. A test places objects with Put, changes them, calls Run and reads the
 * result from the objects. Added, destroyed or re-parented objects have their order after one Run,
 * but a movement needs two, because the first only starts a sort on another thread. The number of
 * Run calls is therefore part of what is tested. The last test compares the result of many small
 * changes with a sort from scratch.
 */
#include "Modules/Isometric/Sorting/IsoChildrenSorter.h"

#include <map>
#include <random>

#include "Engine/Objects/WorldSpace.h"
#include "Tests/Modules/Isometric/Sorting/IsoSceneTest.h"

namespace Velmora::Isometric::inline Sorting {
namespace {

using Engine::Vector2;
using Engine::Vector3;

struct IsoChildrenSorterTest : IsoSceneTest {
    static void Move(IsoSortable& sortable, Vector2 place) {
        sortable.Owner().SetPosition(FloorProjection().ToWorld(place));
    }
};

TEST_F(IsoChildrenSorterTest, AMovementChangesTheOrderOneFrameLater) {
    // Larger floor coordinates lie further back and get a lower order, so the tree at 5 comes
    // first and the cart at 0 last.
    auto &house = Put("house", {2, 2}), &cart = Put("cart", {0, 0}), &tree = Put("tree", {5, 5});
    Run();
    EXPECT_EQ(OrderOf(tree), 0);
    EXPECT_EQ(OrderOf(house), 1);
    EXPECT_EQ(OrderOf(cart), 2);

    // The new place lies between the house at 2 and the tree at 5, so the cart has to change
    // places with the house.
    Move(cart, {3.5f, 3.5f});
    Run();
    EXPECT_EQ(OrderOf(cart), 2) << "another thread is still sorting";
    Run();
    EXPECT_EQ(OrderOf(cart), 1);
    EXPECT_EQ(OrderOf(house), 2);
}

TEST_F(IsoChildrenSorterTest, ObjectsCanBeAddedAndDestroyedWhileTheyAreSorted) {
    auto &house = Put("house", {2, 2}), &cart = Put("cart", {0, 0});
    Run();
    Move(cart, {4, 4});
    Run();
    // The sort that knows the cart at {4, 4} has started without the tree. After the next frame,
    // both the movement and the new object must be in the order.
    auto& tree = Put("tree", {3, 3});
    Run();
    EXPECT_EQ(OrderOf(cart), 0);
    EXPECT_EQ(OrderOf(tree), 1);
    Move(cart, {0, 0});
    Run();
    // The house was still part of the sort that the last frame started. Its entry must be gone
    // from the result, and the numbers close up to 0 and 1.
    house.Owner().Destroy();
    Run();
    EXPECT_EQ(OrderOf(tree), 0);
    EXPECT_EQ(OrderOf(cart), 1);
    Move(cart, {5, 5});
    Run();
    // The floor goes while a sort for the cart is under way. Nothing is left to compare; the last
    // frame just has to finish.
    floor->Destroy();
    Run();
}

TEST_F(IsoChildrenSorterTest, AnObjectOnAStageIsLiftedAndDrawnInFrontOfIt) {
    auto &stage = Put("stage", {0, 0}, 1), &singer = Put("singer", {-3, 0.2f});
    Run();
    const float ground = PictureHeight(singer);
    Move(singer, {0.2f, 0.2f});
    Run(0.02);
    const auto* footprint = singer.Owner().Get<IsoFootprint>();
    ASSERT_TRUE(footprint);
    EXPECT_FLOAT_EQ(PictureHeight(singer), ground) << "the lift begins with the next frame";
    // The stage is 1 high. A frame of 0.05 s lifts the picture by 0.5, and a second one by the
    // rest.
    Run(0.05);
    EXPECT_NEAR(PictureHeight(singer), ground + 0.5f, 1e-5);
    EXPECT_GT(OrderOf(singer), OrderOf(stage));
    Run(0.05);
    EXPECT_FLOAT_EQ(PictureHeight(singer), ground + 1);

    singer.SetIgnoreFloors(true);
    // Ten frames of 0.02 s make 0.2 s, twice the time that the rise took.
    for (int i = 0; i < 10; ++i) Run();
    EXPECT_NEAR(PictureHeight(singer), ground, 1e-5);
    EXPECT_EQ(singer.Owner().WorldPosition(), FloorProjection().ToWorld({0.2f, 0.2f})) << "only the picture is lifted";
}

// The height of the lift scales with the stage, but not with the object itself. An object that is too small to be seen is
// not lifted.
TEST_F(IsoChildrenSorterTest, ALiftedObjectStaysOnItsStageAtAnyScale) {
    auto &stage = Put("stage", {0, 0}, 1), &singer = Put("singer", {0.2f, 0.2f});
    for (int i = 0; i < 10; ++i) Run();
    const float ground = PictureHeight(stage);
    ASSERT_NEAR(PictureHeight(singer), ground + 1, 1e-5);
    for (Engine::Object* growing : {floor, &singer.Owner()}) {
        // The scales pass through zero and grow again, so a lift that was dropped at a tiny scale
        // has to come back.
        for (const float scale : {0.5f, 0.001f, 0.0f, 0.001f, 0.2f, 0.6f, 1.0f, 2.0f}) {
            growing->SetScale(scale);
            Run();
            // The difference to the ground is the lift in the singer's own units. The world matrix
            // turns it into a height in the world, where the scales count.
            const Vector2 feet = singer.Owner().WorldMatrix() * Vector2{0, PictureHeight(singer) - ground};
            const float above = feet.y - singer.Owner().WorldPosition().y;
            // With the floor at 0.5, the stage is half as high and the lift is 0.5. With the
            // singer at 0.5, the lift stays 1, and below 0.01 it is 0.
            EXPECT_NEAR(above, growing == floor ? scale : scale < 0.01f ? 0 : 1, 0.01f) << growing->Name() << scale;
        }
        growing->SetScale(1);
        Run();
        EXPECT_NEAR(PictureHeight(singer), ground + 1, 1e-4);
    }
}

TEST_F(IsoChildrenSorterTest, ALiftEndsWhenItsObjectIsDestroyed) {
    auto& balloon = Put("balloon", {});
    balloon.Owner().SetActive(false);
    balloon.ApplyLift(3);
    Run();
    // The lift keeps the driver busy even though its object is inactive. If it outlived the
    // object, the driver would go on working for something that no longer exists.
    EXPECT_TRUE(driver.HasWork());
    balloon.Owner().Destroy();
    Run();
    Run();
    EXPECT_FALSE(driver.HasWork());
}

TEST_F(IsoChildrenSorterTest, ADepthChangedDuringTheSortIsCorrected) {
    auto &tower = Put("tower", {3, 3}), &cart = Put("cart", {1, 1});
    tower.SetZOffset(1);
    Run();
    Move(cart, {5, 5});
    Run();
    // The depth changes after the sort has started, so its result was computed without this
    // change. At {5, 5} the cart is behind the tower and gets none of the tower's offset, hence
    // the depth 0 at the end.
    cart.Owner().SetPosition(cart.Owner().Position() + Vector3(0, 0, 5));
    for (int i = 0; i < 3; ++i) Run();
    EXPECT_EQ(WorldSpaceOf(cart.Owner()).position.z, 0);
}

TEST_F(IsoChildrenSorterTest, DepthOffsetsAddUpFromTheBackToTheFront) {
    IsoSortable* all[] = {&Put("back", {3, 3}), &Put("middle", {2, 2}), &Put("front", {1, 1})};
    for (int i = 0; i < 3; ++i) all[i]->SetZOffset(static_cast<float>(i + 1));
    Run();
    // Each object adds its own offset to the sum of those behind it: -1, then -1 - 2 = -3, then -3
    // - 3 = -6.
    const float expected[] = {-1, -3, -6};
    for (int i = 0; i < 3; ++i) EXPECT_EQ(WorldSpaceOf(all[i]->Owner()).position.z, expected[i]);
}

TEST_F(IsoChildrenSorterTest, AnObjectBelongsToTheNearestSorterAmongItsAncestors) {
    Engine::Object& other = AddFloor("Other");
    auto &tree = Put("tree", {1, 1}), &cart = Put("cart", {0, 0});
    Run();
    // The change of the sorter takes effect at once, without a frame. Only the orders wait for the
    // next Run.
    cart.Owner().SetParent(other);
    EXPECT_EQ(cart.Sorter(), other.Get<IsoChildrenSorter>());
    EXPECT_EQ(floor->Get<IsoChildrenSorter>()->IndexOf(cart), -1);
    Run();
    // Each sorter counts from 0, so objects of different floors can have the same order.
    EXPECT_EQ(OrderOf(cart), 0);
    EXPECT_EQ(OrderOf(tree), 0);

    Engine::Object& group = floor->AddChild("Group");
    tree.Owner().SetParent(group);
    // The tree is already below the group when the group gets its sorter, and must still move over
    // to it.
    auto& between = group.Add<IsoChildrenSorter>(frame, jobs);
    EXPECT_EQ(tree.Sorter(), &between);
}

// With this many objects, several threads look for movements.
TEST_F(IsoChildrenSorterTest, MovementsAreNoticedAmongManyObjects) {
    // The objects are added while the floor is off, and all 2500 join the sorter when it is
    // switched on.
    floor->SetActive(false);
    std::vector<IsoSortable*> all;
    for (int i = 0; i < 2500; ++i) all.push_back(&Put("dancer", {static_cast<float>(i), 0}));
    floor->SetActive(true);
    for (const size_t one : {0, 999, 1000, 2499}) {
        // 3000 is further back than the last dancer at 2499, so the moved one must come first.
        // Afterwards it goes to -1, in front of all others, and leaves the first place free for
        // the next.
        Move(*all[one], {3000, 0});
        Run();
        Run();
        EXPECT_EQ(OrderOf(*all[one]), 0) << one;
        Move(*all[one], {-1, 0});
    }
}

TEST_F(IsoChildrenSorterTest, ObjectsThatAreSetUpWronglyCauseWarnings) {
    Engine::Object& bare = floor->AddChild("bare");
    // The warning comes when the component is added, before any frame has run.
    bare.Add<IsoSortable>(driver);
    EXPECT_EQ(warnings, std::vector<std::string>{"IsoChildrenSorter 'Floor': 'bare' has no SortingGroup, entry skipped."});
    EXPECT_FALSE(bare.Get<IsoSortable>()->Sorter());

    warnings.clear();
    auto& house = Put("house", {});
    // Nesting is reported but tolerated: the chimney still gets a sorter, unlike the bare object.
    EXPECT_TRUE(Put("chimney", {}, 0, &house.Owner()).Sorter());
    ASSERT_EQ(warnings.size(), 1u);
    EXPECT_TRUE(warnings[0].starts_with("IsoChildrenSorter 'Floor': 'chimney' is nested under sortable 'house'."));
}

TEST_F(IsoChildrenSorterTest, ACycleOfPlatformsCausesOnlyOneWarning) {
    // The pivot of each platform lies on another platform, so they form a cycle.
    const float grounds[] = {6, -3, -3};
    for (size_t i = 0; i < 3; ++i) {
        // The pivots are at 0, 3 and 6, and the shifted footprints at 0 + 6 = 6, 3 - 3 = 0 and 6 -
        // 3 = 3. So the first stands on the second, the second on the third and the third on the
        // first.
        auto& platform = *Put("platform", {static_cast<float>(3 * i), 0}, 1).Owner().Get<IsoFootprint>();
        auto points = platform.Points();
        for (Vector2& point : points) point.x += grounds[i];
        platform.SetPoints(points);
    }
    auto& cat = Put("cat", {9, 9});
    for (int step = 0; step < 40; ++step) {
        // The cat changes its place every ten frames, so the elevations are needed again while the
        // cycle remains. The warning must not be repeated.
        Move(cat, step % 20 < 10 ? Vector2{0, 0} : Vector2{9, 9});
        Run();
    }
    ASSERT_EQ(warnings.size(), 1u);
    EXPECT_TRUE(warnings[0].starts_with("IsoChildrenSorter 'Floor': footprint containment cycle through 'platform'"));
}

// After random changes, the floors are switched off and on, so that all objects are sorted anew.
TEST_F(IsoChildrenSorterTest, ManyChangesGiveTheSameOrderAsSortingFromScratch) {
    // The fixed seed makes a failing step reproducible.
    std::mt19937 random(3);
    const auto upTo = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most + 1)); };
    const auto somewhere = [&] { return Vector2{static_cast<float>(upTo(900)), static_cast<float>(upTo(900))} / 100; };
    Engine::Object* floors[] = {floor, &AddFloor("Other")};
    std::vector<IsoSortable*> all;
    for (int step = 0; step < 4000; ++step) {
        // An empty list would mean a division by zero. The index 0 is not used then, because the
        // switch goes to case 0 and adds an object.
        const size_t one = all.empty() ? 0 : random() % all.size();
        // Below 5 objects, one is added for certain. Destroying is possible from 20 on, since upTo
        // includes its upper limit.
        switch (all.size() < 5 ? 0 : upTo(all.size() < 20 ? 10 : 11)) {
            case 0:
                // The step is a unique name, which the maps below need as their key.
                all.push_back(&Put(std::to_string(step), somewhere(), static_cast<float>(upTo(2))));
                break;
            case 1:
            case 2:
            case 3:
                Move(*all[one], somewhere());
                break;
            case 4:
                all[one]->Owner().SetRotation({0, static_cast<float>(upTo(3) * 30), 0});
                break;
            case 5:
                all[one]->Owner().Get<IsoFootprint>()->SetHeight(static_cast<float>(upTo(2)));
                break;
            case 6:
                Run();
                break;
            case 7:
                all[one]->Owner().SetActive(!all[one]->Owner().IsActive());
                break;
            case 8:
                all[one]->Owner().SetParent(*floors[upTo(1)]);
                break;
            case 9:
                floors[upTo(1)]->SetPosition(somewhere());
                break;
            case 10:
                all[one]->SetIgnoreFloors(upTo(3) == 0);
                break;
            default:
                all[one]->Owner().Destroy();
                // The pointer has to leave the list together with its object, or a later step
                // would use it.
                all.erase(all.begin() + static_cast<std::ptrdiff_t>(one));
        }
        if (step % 100 != 99) continue;
        // Twenty frames make 0.4 s, in which the pending sort and the lifts come to rest.
        for (int i = 0; i < 20; ++i) Run();
        std::map<std::string, std::pair<int32_t, float>> found, expected;
        const auto look = [&](auto& into) {
            for (const auto* each : all) {
                // Lifts are compared in whole thousandths, so tiny differences from the way they
                // were reached do not matter.
                if (each->IsActive()) into[each->Owner().Name()] = {OrderOf(*each), std::round(each->AppliedLift() * 1000)};
            }
        };
        look(found);
        for (Engine::Object* each : floors) {
            each->SetActive(false);
            each->SetActive(true);
        }
        for (int i = 0; i < 20; ++i) Run();
        look(expected);
        ASSERT_EQ(found, expected) << "step " << step;
    }
}

}
}
