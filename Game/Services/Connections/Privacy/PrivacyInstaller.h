#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Privacy {

// Registers the services for the player's consent and for deleting their data.
void InstallPrivacy(Engine::Container& container);

}
