#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Settings {

// Registers the settings windows and the service that changes the language.
void InstallSettings(Engine::Container& container);

}
