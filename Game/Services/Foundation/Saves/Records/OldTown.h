#pragma once

#include <cstdint>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// Rewards that the road through the old town has paid. The town itself begins anew with each start of the game.
struct OldTownData {
    std::vector<int32_t> claimedRoadRewards;  // the XP that each of them requires

    RECORD(OldTownData);
};

}
