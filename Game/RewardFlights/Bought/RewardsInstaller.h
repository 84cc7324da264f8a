#pragma once

#include "Engine/Application/Application.h"
#include "Engine/Composition/Container.h"

namespace Game::RewardFlights::Bought {

// Registers the window for the rewards of a purchase, and the services that it needs.
void InstallRewards(Engine::Container& container);

// Registers the components for the templates of this window.
void AddRewardsTypes(Engine::Application& application);

}
