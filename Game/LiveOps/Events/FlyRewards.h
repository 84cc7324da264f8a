#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::inline Events {

// Sends rewards from a window to where they are kept, one after the other. The counter of coins lights up when they set out,
// and a moment before if they are the first.
Task<> FlyRewardsAsync(Engine::Container& services, RewardFlights::Bought::IRewardsStage& stage,
                       std::vector<IRewardItemView*> items);

}
