#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// Claimed rewards of the reward road in the old town. The town itself is not saved and is reset at each start of the
// game.
struct OldTownData {
    std::vector<int32_t> claimedRoadRewards;  // the required XP of each claimed reward

    RECORD(OldTownData);
};

}
