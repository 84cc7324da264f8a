#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Account {

// Registers the player's account: signing in, and the progress that follows from phone to phone.
void InstallAccount(Engine::Container& container);

}
