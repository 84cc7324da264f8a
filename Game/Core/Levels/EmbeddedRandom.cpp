/*
 * Turns a 32-bit seed into a repeatable sequence of integers. The constructor spreads the seed
 * over a table of 55 numbers, Sample subtracts one entry from another and stores the result back,
 * and the Next overloads scale samples to a range. Each draw changes the table, so a seed
 * reproduces its results only if the calls come in the same order.
 */
#include "Game/Core/Levels/EmbeddedRandom.h"

#include <chrono>
#include <limits>
#include <stdexcept>

namespace Game::Core::Levels {

static constexpr int32_t Mbig = std::numeric_limits<int32_t>::max();
static constexpr int32_t Mseed = 161803398;

static int32_t Milliseconds() {
    const auto now = std::chrono::steady_clock::now().time_since_epoch();
    return static_cast<int32_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

EmbeddedRandom::EmbeddedRandom() : EmbeddedRandom(Milliseconds()) {}

EmbeddedRandom::EmbeddedRandom(int32_t seed) {
    // The smallest int32 has no positive counterpart, so Mbig replaces it. Seeds 5 and -5 give the
    // same sequence.
    const int32_t subtraction = seed == std::numeric_limits<int32_t>::min() ? Mbig : (seed < 0 ? -seed : seed);
    int32_t mj = Mseed - subtraction;
    m_seedArray[55] = mj;
    int32_t mk = 1;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 have no common factor, so the steps 21, 42, 8 and so on reach each index from
        // 1 to 54 once. Index 0 stays unused.
        const int ii = 21 * i % 55;
        m_seedArray[ii] = mk;
        mk = mj - mk;
        if (mk < 0) {
            mk += Mbig;
        }
        mj = m_seedArray[ii];
    }
    for (int round = 0; round < 4; ++round) {
        for (int i = 1; i < 56; ++i) {
            // This difference may overflow 32 bits, because m_seedArray[55] can start at -1985680249. Unsigned
            // arithmetic makes it wrap.
            const auto difference =
                static_cast<uint32_t>(m_seedArray[i]) - static_cast<uint32_t>(m_seedArray[1 + (i + 30) % 55]);
            m_seedArray[i] = static_cast<int32_t>(difference);
            if (m_seedArray[i] < 0) {
                m_seedArray[i] += Mbig;
            }
        }
    }
}

int32_t EmbeddedRandom::Sample() {
    m_next = m_next >= 55 ? 1 : m_next + 1;
    m_nextP = m_nextP >= 55 ? 1 : m_nextP + 1;
    int32_t result = m_seedArray[m_next] - m_seedArray[m_nextP];
    // Keeps samples below Mbig, so that the scaled share in Next stays below 1.
    if (result == Mbig) {
        --result;
    }
    if (result < 0) {
        result += Mbig;
    }
    m_seedArray[m_next] = result;
    return result;
}

int32_t EmbeddedRandom::Next() { return Sample(); }

int32_t EmbeddedRandom::Next(int32_t maxValue) {
    if (maxValue < 0) {
        throw std::out_of_range("maxValue must be positive");
    }
    return static_cast<int32_t>(Sample() * (1.0 / Mbig) * maxValue);
}

int32_t EmbeddedRandom::Next(int32_t minValue, int32_t maxValue) {
    if (minValue > maxValue) {
        throw std::out_of_range("minValue cannot be greater than maxValue");
    }
    const int64_t range = int64_t{maxValue} - minValue;
    if (range <= Mbig) {
        return static_cast<int32_t>(static_cast<int64_t>(Sample() * (1.0 / Mbig) * static_cast<double>(range)) + minValue);
    }
    double wide = Sample();
    if (Sample() % 2 == 0) {
        wide = -wide;
    }
    // The sum runs from 0 to 2 * Mbig - 2, which keeps the share below 1.
    const double share = (wide + (Mbig - 1)) / (2.0 * Mbig - 1);
    return static_cast<int32_t>(static_cast<int64_t>(share * static_cast<double>(range)) + minValue);
}

}
