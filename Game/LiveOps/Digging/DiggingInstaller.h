#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::Digging {

void InstallDigging(Engine::Container& container);

}
