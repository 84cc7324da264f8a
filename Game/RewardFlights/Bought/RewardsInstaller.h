#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Composition/Container.h"

namespace Game::RewardFlights::Bought {

void InstallRewards(Engine::Container& container);

void AddRewardsTypes(Engine::Application& application);

}
