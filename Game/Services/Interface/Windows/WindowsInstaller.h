#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Windows {

// Registers the services that open windows, and the choice between the old and the new user interface. The container must
// also have the configuration.
void InstallWindows(Engine::Container& container);

}
