#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps {

void InstallLiveOpsAnalytics(Engine::Container& container);

}
