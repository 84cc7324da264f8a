/*
 * Pins the exact numbers of EmbeddedRandom, because a seed must reproduce the same sequence
 * everywhere it is used. One test reads the plain sequence for ordinary and extreme seeds, the
 * other limits the numbers to a range.
 */
#include "Game/Core/Levels/EmbeddedRandom.h"

#include <gtest/gtest.h>

#include <limits>

namespace Game::Core::Levels {

constexpr int32_t Highest = std::numeric_limits<int32_t>::max();
constexpr int32_t Lowest = std::numeric_limits<int32_t>::min();

TEST(EmbeddedRandomTest, ASeedAlwaysGivesTheSameNumbers) {
    // Lowest has no positive counterpart in an int32_t, and it gives the same numbers as Highest.
    // Seed 0 differs from these two just in the third number.
    const std::pair<int32_t, std::vector<int32_t>> cases[] = {
        {0, {1559595546, 1755192844, 1649316166, 1198642031, 442452829}},
        {1, {534011718, 237820880, 1002897798, 1657007234, 1412011072}},
        {-42, {1434747710, 302596119, 269548474, 1122627734, 361709742}},
        {Highest, {1559595546, 1755192844, 1649316172, 1198642031, 442452829}},
        {Lowest, {1559595546, 1755192844, 1649316172, 1198642031, 442452829}},
    };
    for (const auto& [seed, numbers] : cases) {
        EmbeddedRandom random(seed);
        for (int32_t number : numbers) {
            EXPECT_EQ(random.Next(), number) << "seed " << seed;
        }
    }
}

TEST(EmbeddedRandomTest, NumbersCanBeLimitedToARange) {
    // Each call starts a new generator with seed 7, so the expectations below do not depend on
    // each other's order.
    const auto draw = [](int count, auto next) {
        EmbeddedRandom random(7);
        std::vector<int32_t> numbers;
        for (int i = 0; i < count; ++i) {
            numbers.push_back(next(random));
        }
        return numbers;
    };
    EXPECT_EQ(draw(6, [](auto& r) { return r.Next(60); }), (std::vector<int32_t>{22, 52, 39, 3, 21, 40}));
    EXPECT_EQ(draw(6, [](auto& r) { return r.Next(-10, 10); }), (std::vector<int32_t>{-3, 7, 3, -9, -3, 3}));
    // This range spans 4294967295 numbers, more than an int32_t can hold, so its width must not be
    // calculated in 32 bits.
    EXPECT_EQ(draw(3, [](auto& r) { return r.Next(Lowest, Highest); }),
              (std::vector<int32_t>{822959690, -1419354886, -786909591}));
    // An empty range gives its lower bound, while a negative limit or swapped bounds throw.
    EXPECT_EQ(draw(1, [](auto& r) { return r.Next(5, 5); }), std::vector<int32_t>{5});
    EXPECT_THROW(EmbeddedRandom(1).Next(-1), std::out_of_range);
    EXPECT_THROW(EmbeddedRandom(1).Next(2, 1), std::out_of_range);
}

}
