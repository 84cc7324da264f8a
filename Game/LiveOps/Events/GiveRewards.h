#pragma once

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::LiveOps::inline Events {

// Gives rewards that are named in the configuration. Unknown names are skipped and logged. The caller must mark the
// rewards as given before it waits for anything, so that both changes are saved together.
void GiveRewards(Engine::Container& services, const std::vector<Services::Configuration::NamedReward>& rewards,
                 std::string_view logTag, Services::Rewards::RewardContext context);

}
