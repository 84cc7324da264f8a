#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Losing {

void InstallLosing(Engine::Container& container);

}
