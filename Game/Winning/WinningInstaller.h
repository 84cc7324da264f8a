#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Winning {

// Registers the windows that follow a win.
void InstallWinning(Engine::Container& container);

}
