#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::DailyRewards {

void InstallDailyRewards(Engine::Container& container);

}
