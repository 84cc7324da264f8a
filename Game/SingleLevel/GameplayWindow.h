#pragma once

#include "Engine/Composition/Container.h"

namespace Game::SingleLevel {

// Registers the window around the levels of the game.
void InstallGameplayWindow(Engine::Container& container);

}
