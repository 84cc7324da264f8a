#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::LiveOps::inline Events {

// How much of a prize there is, beside its picture: "1 000", or for how long there are lives without end.
std::string GetPrizeAmount(Engine::Container& services, const Services::Rewards::GameRewardEntry& prize);

// The same with the picture, for a text.
std::string GetPrizeText(Engine::Container& services, const Services::Rewards::GameRewardEntry& prize);

}
