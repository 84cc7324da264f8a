#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::WeekendRace {

void InstallWeekendRace(Engine::Container& container);

}
