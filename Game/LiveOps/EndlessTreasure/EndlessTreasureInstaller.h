#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::EndlessTreasure {

void InstallEndlessTreasure(Engine::Container& container);

}
