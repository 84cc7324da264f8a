#pragma once

#include <cstdint>

// Chance itself, for what need not come out the same again. See EmbeddedRandom for what must.
namespace Game::Core::Levels::RandomSource {

// A seed for a new deal: from 0 to 2147483646.
int32_t GetRandomSeed();

// From 0 to 1.
float GetRandomShare();

}
