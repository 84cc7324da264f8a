#pragma once

#include <array>
#include <cstdint>

namespace Game::Core::Levels {

// Draws the same numbers from the same seed on every device and for ever: Knuth's subtractive generator. Stored seeds
// stand for deals that players have seen, so nothing here may change.
class EmbeddedRandom {
public:
    // Seeded from the clock.
    EmbeddedRandom();
    explicit EmbeddedRandom(int32_t seed);

    // From 0 to 2147483646.
    int32_t Next();
    // From 0 up to, but without, `maxValue`.
    int32_t Next(int32_t maxValue);
    // From `minValue` up to, but without, `maxValue`.
    int32_t Next(int32_t minValue, int32_t maxValue);

private:
    int32_t Sample();

    std::array<int32_t, 56> m_seedArray{};
    int32_t m_next = 0;
    int32_t m_nextP = 21;
};

}
