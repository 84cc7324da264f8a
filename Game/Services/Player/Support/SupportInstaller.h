#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Support {

void InstallSupport(Engine::Container& container);

}
