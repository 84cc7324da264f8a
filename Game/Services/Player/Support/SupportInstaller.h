#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Support {

// Registers the services for support emails, compensation gifts, ratings, update checks, and the limit for levels won
// without internet.
void InstallSupport(Engine::Container& container);

}
