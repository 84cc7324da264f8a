/*
 * Runs the sort job directly on buffers, without a world or a frame. Sort turns a list of things
 * into the matrices, footprints, storeys and screen bounds that the job reads, executes it and
 * returns one number per thing, where a lower number is drawn earlier. Fixed cases come first,
 * then cycles, touching pictures and positions that are not numbers. The last test checks random
 * scenes against a rule for pairs that is written out here on its own.
 */
#include "Modules/Isometric/Sorting/IsometricSortJob.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <limits>
#include <numeric>
#include <random>

namespace Velmora::Isometric::inline Sorting {
namespace {

using Engine::Matrix3x4;
using Engine::Vector2;
using Engine::Vector3;

// An object on the floor. Its picture covers its footprint and its height.
struct Thing {
    // The place and the half sizes are in floor units, along the two axes of the floor.
    Vector2 place;
    Vector2 half;
    Storey storey;
    float yaw = 0;
    float scale = 1;
    // How far the picture reaches beyond the footprint on the left and on the right.
    float wider = 0;
};

struct Sorted {
    // Kept with the order because the random test needs the same screen bounds that the job has
    // seen.
    IsoSortBuffers buffers;
    std::vector<int32_t> order;
};

Sorted Sort(const std::vector<Thing>& things, int32_t baseOrder = 0) {
    Sorted sorted;
    IsoSortBuffers& buffers = sorted.buffers;
    const auto count = static_cast<int32_t>(things.size());
    // The loop writes by index, so the room must be there before.
    buffers.EnsureCapacity(count);
    const FloorProjection floor;
    for (size_t i = 0; i < things.size(); ++i) {
        const Thing& thing = things[i];
        const Vector2 middle = floor.ToWorld(thing.place);
        buffers.matrices[i] = Matrix3x4::Place(Vector3(middle), {0, thing.yaw, 0}, {thing.scale, thing.scale, thing.scale});
        buffers.footprints[i] = {{}, thing.half};
        buffers.footprintZ[i] = thing.storey;
        // Both floor axes rise equally steeply on the screen, one to the right and one to the
        // left, so the half sizes add up: {1, 1} reaches 2 * cosine to each side. The yaw is left
        // out, as a turn by 90 degrees only swaps the two.
        const float reach = (thing.half.x + thing.half.y) * thing.scale;
        const Vector2 half{reach * floor.cosine + thing.wider, reach * floor.sine};
        // The elevation moves the whole picture up, and the height extends only its upper edge.
        buffers.bounds[i] = {middle - half + Vector2{0, thing.storey.elevation},
                             middle + half + Vector2{0, thing.storey.elevation + thing.storey.height}};
    }
    IsometricSortJob{.count = count, .baseOrder = baseOrder, .forceAll = true, .buffers = &buffers}.Execute();
    // The buffers may hold more than count entries, so only the used ones are copied.
    sorted.order.assign(buffers.order.begin(), buffers.order.begin() + count);
    return sorted;
}

TEST(IsometricSortJobTest, ObjectsFurtherBackOrBelowAreDrawnFirst) {
    const Vector2 small{0.4f, 0.4f};
    const struct {
        const char* what;
        std::vector<Thing> things;
        std::vector<int32_t> order;
    } cases[] = {
        {"nothing", {}, {}},
        {"one object further back than the other", {{{0, 0}, small}, {{1, 1}, small}}, {1, 0}},
        {"an object behind a long wall, though the middle of the wall is further back",
         {{{0, 3}, {0.2f, 4}, {0, 2}}, {{1, 0}, small, {0, 2}}},
         {1, 0}},
        {"a cup on a table, though the cup is further back", {{{0.3f, 0.3f}, {}, {1, 0}}, {{0, 0}, {1, 1}, {0, 1}}}, {1, 0}},
        {"objects in the same place keep the order of their indices", {{{1, 1}, small}, {{1, 1}, small}}, {0, 1}},
        {"objects without a size", {{{0, 0}}, {{0, 1}}, {{2, 0}}}, {2, 1, 0}},
        {"a long object turned by 90 degrees lies along the other axis",
         {{{0, 3}, {4, 0.2f}, {0, 2}, 90}, {{1, 0}, small, {0, 2}}},
         {1, 0}},
        {"the scale also applies to the footprint", {{{0, 3}, {0.1f, 2}, {0, 2}, 0, 2}, {{1, 0}, small, {0, 2}}}, {1, 0}},
    };
    // The order lists a number for each index, so {1, 0} means that the second thing is drawn
    // first. The wall at {0, 3} reaches from -0.2 to 0.2 on the first axis and the small object
    // from 0.6 to 1.4, so the object is behind it, though 3 > 1. The turned wall and the scaled
    // wall cover this same area.
    for (const auto& [what, things, order] : cases) EXPECT_EQ(Sort(things).order, order) << what;
}

// The first object lies below the second, the second behind the third, and the third behind the first.
TEST(IsometricSortJobTest, AllObjectsOfACycleAreSorted) {
    // The first ends at height 1, below the second at 1.5. The second begins at 1.5 on the first
    // axis, beyond the third's end at -1.2. The third begins at 2.6 on the second axis, beyond the
    // first's end at 2.5. The wide pictures make all three overlap on the screen.
    const std::vector<Thing> things{
        {.place = {0, 2}, .half = {3, 0.5f}, .storey = {0, 1}, .wider = 9},
        {.place = {2, 0}, .half = {0.5f, 3}, .storey = {1.5f, 1}, .wider = 9},
        {.place = {-2.2f, 3.1f}, .half = {1, 0.5f}, .storey = {1.5f, 1}, .wider = 9},
    };
    auto order = Sort(things, 10).order;
    // No order can be right for a cycle, so the test asks only that each number from 10 on is
    // given once.
    std::ranges::sort(order);
    EXPECT_EQ(order, (std::vector<int32_t>{10, 11, 12}));
}

// The post has no width and stands exactly on the left edge of the wall's picture, so the two do not overlap. Only
// their depth decides which is drawn first.
TEST(IsometricSortJobTest, ObjectsThatDoNotOverlapAreSortedByDepthAndNotByIndex) {
    const FloorProjection floor;
    const size_t wallFirst[] = {0, 1}, postFirst[] = {1, 0};
    // Both assignments of the indices are tried, so a result that just follows the index fails in
    // one of them.
    for (const auto [wall, post] : {std::to_array(wallFirst), std::to_array(postFirst)}) {
        IsoSortBuffers buffers;
        buffers.EnsureCapacity(2);
        buffers.matrices[wall] = Matrix3x4::Place(Vector3(floor.ToWorld({6, 2})), {});
        buffers.footprints[wall] = {{}, {9, 0.1f}};
        buffers.bounds[wall] = {{-1, 0}, {9, 4}};
        buffers.matrices[post] = Matrix3x4::Place(Vector3(floor.ToWorld({1, 3})), {});
        buffers.bounds[post] = {{-1, 2}, {-1, 3}};
        IsometricSortJob{.count = 2, .forceAll = true, .buffers = &buffers}.Execute();
        // By their footprints, the post would be behind, as 3 > 2.1 on the second axis. But the
        // pictures only touch, so the positions count: 6 + 2 = 8 is further back than 1 + 3 = 4,
        // and the wall comes first.
        EXPECT_LT(buffers.order[wall], buffers.order[post]);
    }
}

TEST(IsometricSortJobTest, ANanPositionDoesNotAffectOtherObjects) {
    const float none = std::numeric_limits<float>::quiet_NaN();
    const std::vector<Thing> things{{{none, none}}, {{0, 0}}, {{none, 0}}, {{1, 1}}};
    const auto order = Sort(things).order;
    // Comparisons with NaN are false, which can upset a sort as a whole. The two ordinary objects
    // must keep their order, and the numbers must still add up to 0 + 1 + 2 + 3 = 6.
    EXPECT_LT(order[3], order[1]);
    EXPECT_EQ(std::accumulate(order.begin(), order.end(), 0), 6);
}

// Removes the objects from back to front. There is a cycle if each remaining object has another one behind it.
bool HasCircle(const std::vector<std::pair<int32_t, int32_t>>& edges, size_t count) {
    std::vector<bool> isGone(count);
    for (size_t left = count; left > 0; --left) {
        size_t free = 0;
        // An edge leads from the object behind to the one in front, so i is free when no edge from
        // a remaining object ends at it. With the edges (0, 1) and (1, 0), neither is free in the
        // first pass and the result is true.
        const auto isBehindNothing = [&](size_t i) {
            return !isGone[i] && std::ranges::none_of(edges, [&](const auto& edge) {
                return static_cast<size_t>(edge.second) == i && !isGone[static_cast<size_t>(edge.first)];
            });
        };
        while (free < count && !isBehindNothing(free)) ++free;
        if (free == count) return true;
        isGone[free] = true;
    }
    return false;
}

TEST(IsometricSortJobTest, TheOrderIsRightForEachPairAndIndependentOfTheIndices) {
    std::mt19937 random(11);
    std::uniform_real_distribution<float> place(0, 6), half(0.1f, 1.5f), height(0, 2), elevation(0, 2);
    int circles = 0, pairs = 0;
    for (int scene = 0; scene < 1000; ++scene) {
        std::vector<Thing> things;
        for (int i = 0; i < 8; ++i) {
            // Objects with an odd index float at a random elevation, the others stand on the
            // floor.
            things.push_back({.place = {place(random), place(random)},
                              .half = {half(random), half(random)},
                              .storey = {i % 2 ? elevation(random) : 0, height(random)}});
        }
        const auto [buffers, order] = Sort(things);

        // The expected order, computed for each pair on its own.
        std::vector<std::pair<int32_t, int32_t>> demanded;
        for (size_t a = 0; a < things.size(); ++a) {
            for (size_t b = 0; b < things.size(); ++b) {
                const auto &one = buffers.bounds[a], &other = buffers.bounds[b];
                // The comparisons are strict, so pictures that only touch make no demand on the
                // order.
                const bool overlap =
                    one.min.x < other.max.x && other.min.x < one.max.x && one.min.y < other.max.y && other.min.y < one.max.y;
                const Thing &p = things[a], &q = things[b];
                const auto isBehind = [](const Thing& x, const Thing& y) {
                    // The near edge of x must lie beyond the far edge of y: with place 5 and half
                    // 1 against place 2 and half 1.5, 4 > 3.5 holds.
                    const auto further = [&](float Vector2::* axis) {
                        return x.place.*axis - x.half.*axis > y.place.*axis + y.half.*axis;
                    };
                    const auto apart = [&](float Vector2::* axis) {
                        return std::abs(x.place.*axis - y.place.*axis) > x.half.*axis + y.half.*axis;
                    };
                    // The sequence matters. Once x is not further back on either axis, a gap means
                    // that it is in front. The storeys count only for footprints that meet on both
                    // axes.
                    if (further(&Vector2::x) || further(&Vector2::y)) return true;
                    if (apart(&Vector2::x) || apart(&Vector2::y)) return false;
                    return x.storey.elevation + x.storey.height < y.storey.elevation;
                };
                // Two objects can each be further back on one axis. Then both calls are true and
                // the pair demands nothing.
                if (a != b && overlap && isBehind(p, q) && !isBehind(q, p)) {
                    demanded.emplace_back(static_cast<int32_t>(a), static_cast<int32_t>(b));
                }
            }
        }
        // The demands of a circle cannot all be met, so they are not checked. The comparison with
        // the shuffled scene still follows.
        if (HasCircle(demanded, things.size())) {
            ++circles;
        } else {
            for (const auto& [behind, before] : demanded) {
                ++pairs;
                EXPECT_LT(order[static_cast<size_t>(behind)], order[static_cast<size_t>(before)]) << "scene " << scene;
            }
        }

        std::vector<size_t> shuffle(things.size());
        std::iota(shuffle.begin(), shuffle.end(), 0);
        std::ranges::shuffle(shuffle, random);
        std::vector<Thing> shuffled;
        for (const size_t i : shuffle) shuffled.push_back(things[i]);
        const auto again = Sort(shuffled).order;
        // Position i of the shuffled scene holds the object shuffle[i], whose number must be the
        // same as before.
        for (size_t i = 0; i < shuffle.size(); ++i) EXPECT_EQ(again[i], order[shuffle[i]]) << "scene " << scene;
    }
    // These limits ensure that the random scenes really test something: enough overlapping pairs,
    // and few scenes dropped for a circle.
    EXPECT_GT(pairs, 5000);
    EXPECT_LT(circles, 100);
}

}
}
