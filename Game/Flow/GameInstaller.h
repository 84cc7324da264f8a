#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers what every room of the game has to offer, for the game as for the gallery.
void InstallRooms(Engine::Container& container);

}
