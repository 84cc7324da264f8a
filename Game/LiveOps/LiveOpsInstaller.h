#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

void InstallLiveOps(Engine::Container& container);

}
