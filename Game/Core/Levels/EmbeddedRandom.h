#pragma once

#include <array>
#include <cstdint>

namespace Game::Core::Levels {

// Knuth's subtractive random number generator. The same seed gives the same numbers on every device. Stored seeds
// reproduce deals that players have already seen, so the algorithm must never change.
class EmbeddedRandom {
public:
    // Seeded from the clock.
    EmbeddedRandom();
    explicit EmbeddedRandom(int32_t seed);

    // From 0 to 2147483646.
    int32_t Next();
    // From 0 to `maxValue` - 1.
    int32_t Next(int32_t maxValue);
    // From `minValue` to `maxValue` - 1.
    int32_t Next(int32_t minValue, int32_t maxValue);

private:
    int32_t Sample();

    std::array<int32_t, 56> m_seedArray{};
    int32_t m_next = 0;
    int32_t m_nextP = 21;
};

}
