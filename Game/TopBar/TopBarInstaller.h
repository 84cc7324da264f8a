#pragma once

#include "Engine/Composition/Container.h"

namespace Game::TopBar {

// Registers the window at the top of the screen and its counters.
void InstallTopBar(Engine::Container& container);

}
