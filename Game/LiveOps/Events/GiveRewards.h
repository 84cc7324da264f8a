#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::LiveOps::inline Events {

// Gives the player what configuration promises by name, in one change of the save. What nobody knows is left out, and the log
// says so. Note in the same step that it was given.
void GiveRewards(Engine::Container& services, const std::vector<Services::Configuration::NamedReward>& rewards,
                 std::string_view logTag, Services::Rewards::RewardContext context);

}
