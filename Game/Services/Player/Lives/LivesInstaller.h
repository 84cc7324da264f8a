#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Lives {

// Registers the services for the player's lives. The container must already provide the economy, timers and
// notifications.
void InstallLives(Engine::Container& container);

}
