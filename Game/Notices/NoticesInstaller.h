#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Notices {

// Registers the small windows that tell the player about a wait or an error.
void InstallNotices(Engine::Container& container);

}
