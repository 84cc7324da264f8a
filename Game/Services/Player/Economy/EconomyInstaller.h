#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Economy {

// Registers the services for everything that the player owns, gets and pays for: the inventory, coins, prices,
// purchases, boosters, ads, rewards, and the buffer for rewards that have not been given yet. The types of reward that
// belong to a feature are registered with the feature, as IRewardProcessor and RewardsApplier.
void InstallEconomy(Engine::Container& container);

}
