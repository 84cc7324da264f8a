#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Windows {

// Registers all that opens windows, and the choice between their two looks. The container has to know the configuration.
void InstallWindows(Engine::Container& container);

}
