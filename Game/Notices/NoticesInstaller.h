#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Notices {

// Registers the small windows that tell the player of a wait or of something that did not work.
void InstallNotices(Engine::Container& container);

}
