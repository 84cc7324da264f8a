#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Losing {

// Registers the windows that open when a level goes badly.
void InstallLosing(Engine::Container& container);

}
