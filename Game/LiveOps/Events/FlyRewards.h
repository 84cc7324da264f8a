#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::inline Events {

// Lets rewards fly from a window to their counters, one after another. The coin counter lights up when the coins start.
Task<> FlyRewardsAsync(Engine::Container& services, RewardFlights::Bought::IRewardsStage& stage,
                       std::vector<IRewardItemView*> items);

}
