#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Account {

// Registers sign-in and the cloud save, which carries the player's progress from one device to another.
void InstallAccount(Engine::Container& container);

}
