#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Settings {

// Registers the windows in which the player says how the game shall be, and what changes its language.
void InstallSettings(Engine::Container& container);

}
