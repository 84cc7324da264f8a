/*
 * Checks the elevations that shapes get from the platforms below them, after a short test of the
 * conversion between floor and world. Box and Point build the shapes, and Elevations passes them
 * to ResolveElevations, which fills in one value per shape and calls back for a cycle. Measure has
 * to run after a shape is filled in or changed, and before it is resolved.
 */
#include "Modules/Isometric/Sorting/Stacks.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>
#include <random>

#include "Modules/Isometric/Floor/FloorProjection.h"

namespace Velmora::Isometric::inline Sorting {
namespace {

using Engine::Vector2;

FloorShape Box(Vector2 middle, Vector2 size, float height = 0, bool ignoresFloors = false) {
    const Vector2 half = size / 2;
    FloorShape shape{.pivot = middle, .height = height, .ignoresFloors = ignoresFloors};
    // The corners go around the box in one direction, starting at the largest x and y, so that
    // neighbours in the list share an edge.
    shape.outline = {middle + half, middle + half * Vector2{1, -1}, middle - half, middle - half * Vector2{1, -1}};
    shape.Measure();
    return shape;
}

FloorShape Point(Vector2 place) {
    // The point has a height but no outline, so it can stand on platforms without being one.
    FloorShape shape{.pivot = place, .height = 5};
    shape.Measure();
    return shape;
}

std::vector<float> Elevations(const std::vector<FloorShape>& shapes, int expectedCircles = 0) {
    std::vector<float> elevations(shapes.size());
    int circles = 0;
    ResolveElevations(shapes, elevations, [&](size_t) { ++circles; });
    // Each call also checks the number of reported cycles, so the tests without a cycle expect
    // silence.
    EXPECT_EQ(circles, expectedCircles);
    return elevations;
}

TEST(FloorProjectionTest, PointsAreConvertedFromTheFloorToTheWorldAndBack) {
    const FloorProjection floor;
    const Vector2 right = floor.ToWorld({1, 0}), left = floor.ToWorld({0, 1});
    // The floor axes rise by one unit for every two sideways, and the second axis mirrors the
    // first.
    EXPECT_NEAR(right.x, 2 * right.y, 1e-4);
    EXPECT_EQ(left, Vector2(-right.x, right.y));
    const Vector2 back = floor.ToFloor(floor.ToWorld({3, -7}));
    EXPECT_NEAR(back.x, 3, 1e-5);
    EXPECT_NEAR(back.y, -7, 1e-5);
}

TEST(StacksTest, ObjectsStandOnTheHighestPlatformBelowThem) {
    // Heights add up along a stack: the table stands on the stage at 0.5, and the cup at 0.5 +
    // 0.75 = 1.25. In the case beyond the edge, the platform ends at 1.75 and the box covers 1.5
    // to 2.5. Its middle at 2 is outside, but it is still lifted.
    const struct {
        const char* what;
        std::vector<FloorShape> shapes;
        std::vector<float> elevations;
    } cases[] = {
        {"on the floor, beside a platform", {Box({}, {1, 1}), Box({5, 0}, {1, 1}, 2)}, {0, 0}},
        {"a cup on a table on a stage",
         {Point({0.2f, 0.2f}), Box({}, {1, 1}, 0.75f), Box({0.4f, 0}, {4, 4}, 0.5f)},
         {1.25f, 0.5f, 0}},
        {"mostly beyond the edge of a platform", {Box({2, 0}, {1, 1}), Box({}, {3.5f, 1}, 2)}, {2, 0}},
        {"across a platform, with all corners beyond its edges", {Box({1, 1}, {6, 0.5f}), Box({}, {1, 6}, 2)}, {2, 0}},
        {"on a low platform on a high one", {Point({}), Box({}, {2, 2}, 1), Box({5, 0}, {12, 12}, 3)}, {4, 3, 0}},
        {"an object without a height is not a platform, and neither is a single point",
         {Box({}, {1, 1}), Box({}, {3, 3}), Point({})},
         {0, 0, 0}},
        {"equal platforms do not stand on each other", {Box({}, {2, 2}, 1), Box({1, 0}, {2, 2}, 1)}, {0, 0}},
        {"platforms side by side", {Box({}, {1, 1}, 1), Box({1, 0}, {1, 1}, 1), Box({0, 1}, {1, 1}, 1)}, {0, 0, 0}},
        {"a platform that ignores floors stays on the ground",
         {Box({}, {2, 2}, 1, true), Box({}, {9, 9}, 4), Box({3, 3}, {1, 1}, 0), Box({}, {1, 1}, 0.5f)},
         {0, 0, 4, 4}},
    };
    for (const auto& [what, shapes, elevations] : cases) EXPECT_EQ(Elevations(shapes), elevations) << what;
}

TEST(StacksTest, ACycleOfPlatformsIsReportedOnce) {
    auto a = Box({0, 0}, {2, 2}, 1), b = Box({10, 0}, {2, 2}, 1), c = Box({20, 0}, {2, 2}, 1);
    a.pivot = {10, 0}, b.pivot = {20, 0}, c.pivot = {0, 0};
    // The pivots were changed after Box had measured the shapes, so they are measured again.
    for (FloorShape* shape : {&a, &b, &c}) shape->Measure();
    // The values follow if the walk from a through b to c counts a as 0 when it returns there: c
    // gets 1, b gets 2 and a gets 3.
    EXPECT_EQ(Elevations({a, b, c}, 1), (std::vector<float>{3, 2, 1}));
}

TEST(StacksTest, TheOrderOfTheShapesMakesNoDifference) {
    std::mt19937 random(7);
    std::uniform_real_distribution<float> place(0, 12), size(0.5f, 4);
    for (int scene = 0; scene < 100; ++scene) {
        std::vector<FloorShape> shapes;
        for (int i = 0; i < 12; ++i) {
            // Every third box has no height, so it can stand on others but carries nothing.
            shapes.push_back(Box({place(random), place(random)}, {size(random), size(random)}, i % 3 ? size(random) : 0));
        }
        const auto expected = Elevations(shapes);
        std::vector<size_t> order(shapes.size());
        std::iota(order.begin(), order.end(), 0);
        std::ranges::shuffle(order, random);
        std::vector<FloorShape> shuffled;
        for (const size_t i : order) shuffled.push_back(shapes[i]);
        const auto elevations = Elevations(shuffled);
        // The values are compared exactly, so even the rounding must not depend on the order of
        // the shapes.
        for (size_t i = 0; i < order.size(); ++i) EXPECT_EQ(elevations[i], expected[order[i]]);
    }
}

}
}
