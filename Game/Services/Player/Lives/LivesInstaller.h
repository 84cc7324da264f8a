#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Lives {

// Registers the player's lives. The container has to know what the player owns, timers, and the requests for notifications.
void InstallLives(Engine::Container& container);

}
