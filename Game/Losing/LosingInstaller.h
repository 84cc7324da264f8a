#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Losing {

// Registers the windows that open when a level is lost, or about to be lost.
void InstallLosing(Engine::Container& container);

}
