#pragma once

#include "Game/RewardFlights/Bought/RewardsStage.h"

namespace Game::LiveOps::inline Events {

Task<> FlyRewardsAsync(Engine::Container& services, RewardFlights::Bought::IRewardsStage& stage,
                       std::vector<IRewardItemView*> items);

}
