#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Localization {

// Registers the services for the language of the game: texts, fonts and time formats.
void InstallLocalization(Engine::Container& container);

}
