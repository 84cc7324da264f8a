#pragma once

#include "Engine/Composition/Container.h"

namespace Game::RewardFlights {

void InstallRewardFlights(Engine::Container& container);

}
