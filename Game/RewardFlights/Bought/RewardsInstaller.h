#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Composition/Container.h"

namespace Game::RewardFlights::Bought {

// Registers the screen that shows what was bought, and who opens it.
void InstallRewards(Engine::Container& container);

// What its templates are made of.
void AddRewardsTypes(Engine::Application& application);

}
