#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Localization {

// Registers the languages of the game: which one it speaks, its texts, letters and times.
void InstallLocalization(Engine::Container& container);

}
