#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers the services of all rooms, for the game and the gallery.
void InstallRooms(Engine::Container& container);

}
