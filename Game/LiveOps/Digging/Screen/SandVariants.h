#pragma once

#include <vector>

#include "Game/Services/Foundation/Saves/Records/Digging.h"

namespace Game::LiveOps::Digging::inline Screen {

// Returns the variant of the sand picture for each cell, from 0 to `count` - 1. The same `state` always gives the same
// result. Avoids patterns that the player would notice: rows and columns with a single variant, and ground whose halves
// mirror each other.
std::vector<int32_t> ComputeVariantIndices(const Services::Saves::DiggingStageState& state, int32_t count);

}
