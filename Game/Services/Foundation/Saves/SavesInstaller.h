#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Saves {

// Registers the player's save.
void InstallSaves(Engine::Container& container);

}
