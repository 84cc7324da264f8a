#pragma once

#include <cstdint>

// Random numbers that cannot be reproduced. For numbers that depend on a seed, see EmbeddedRandom.
namespace Game::Core::Levels::RandomSource {

// A seed for a new deal: from 0 to 2147483646.
int32_t GetRandomSeed();

// From 0 to 1.
float GetRandomShare();

}
