#pragma once

#include <vector>

#include "Game/Services/Foundation/Saves/Records/Digging.h"

namespace Game::LiveOps::Digging::inline Screen {

// Which of `count` looks the sand has in each place, counted from 0. It is the same whenever the stage is shown, and no line of
// it looks all alike, nor one half like the mirror image of the other.
std::vector<int32_t> ComputeVariantIndices(const Services::Saves::DiggingStageState& state, int32_t count);

}
