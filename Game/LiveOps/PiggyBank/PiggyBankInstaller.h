#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::PiggyBank {

void InstallPiggyBank(Engine::Container& container);

}
