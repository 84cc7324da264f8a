#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::LavaQuest {

void InstallLavaQuest(Engine::Container& container);

}
