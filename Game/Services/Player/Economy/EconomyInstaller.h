#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Economy {

// Registers what the player owns, gets and pays: the inventory, coins and prices, boosters, the limits of rewarded
// advertisements, rewards, and those that are won and not given yet. Kinds of reward that belong to a feature are registered
// with it, as IRewardProcessor and RewardsApplier.
void InstallEconomy(Engine::Container& container);

}
