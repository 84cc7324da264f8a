#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Windows {

// Registers the services of the user interface, for example for windows, touches and navigation. The container must
// also have the configuration.
void InstallWindows(Engine::Container& container);

}
