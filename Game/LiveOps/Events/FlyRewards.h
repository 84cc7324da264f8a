#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::inline Events {

// Lets rewards fly from a window to their counters, one after the other. The counter of coins lights up when the coins start,
// or a moment earlier if they are the first.
Task<> FlyRewardsAsync(Engine::Container& services, RewardFlights::Bought::IRewardsStage& stage,
                       std::vector<IRewardItemView*> items);

}
