/*
 * Draws seeds and shares from a Mersenne Twister that seeds itself on first use.
 */
#include "Game/Core/Levels/RandomSource.h"

#include <limits>
#include <random>

namespace Game::Core::Levels::RandomSource {

// Each thread has its own generator, so callers need no lock.
static std::mt19937& Generator() {
    thread_local std::mt19937 generator{std::random_device{}()};
    return generator;
}

int32_t GetRandomSeed() {
    return std::uniform_int_distribution<int32_t>(0, std::numeric_limits<int32_t>::max() - 1)(Generator());
}

float GetRandomShare() { return std::uniform_real_distribution<float>(0.0f, 1.0f)(Generator()); }

}
