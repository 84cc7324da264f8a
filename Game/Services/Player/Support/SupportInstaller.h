#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Support {

// Registers the services for support emails, compensation gifts, ratings, update checks, and the limit for playing
// without internet.
void InstallSupport(Engine::Container& container);

}
