#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Level {

// Registers the screen around the board and the windows that open over it.
void InstallLevel(Engine::Container& container);

}
