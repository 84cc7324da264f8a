#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::LiveOps::inline Events {

// The amount beside the icon of a prize: "1 000", or a duration for infinite lives.
std::string GetPrizeAmount(Engine::Container& services, const Services::Rewards::GameRewardEntry& prize);

// The icon and the amount of the first prize, as markup for a label. Empty without prizes.
std::string GetPrizeText(Engine::Container& services, const std::vector<Services::Rewards::GameRewardEntry>& prizes);

}
