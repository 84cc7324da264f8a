#pragma once

#include <vector>

#include "Game/Services/Foundation/Saves/Records/Digging.h"

namespace Game::LiveOps::Digging::inline Screen {

// Returns the variant of the sand picture for each cell, from 0 to `count` - 1. A stage always gets the same result. No
// row or column consists of a single variant, and no half of the ground mirrors the other.
std::vector<int32_t> ComputeVariantIndices(const Services::Saves::DiggingStageState& state, int32_t count);

}
