#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Privacy {

// Registers the services for the player's consent, the advertising id, the attribution of installs, and the deletion of
// the player's data.
void InstallPrivacy(Engine::Container& container);

}
