#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the services that the game and the gallery share.
void InstallRooms(Engine::Container& container);

}
