#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::LiveOps::inline Events {

// Gives rewards that the configuration names, in one change of the save. Unknown names are skipped and logged. The caller must
// record in the same step that they were given.
void GiveRewards(Engine::Container& services, const std::vector<Services::Configuration::NamedReward>& rewards,
                 std::string_view logTag, Services::Rewards::RewardContext context);

}
