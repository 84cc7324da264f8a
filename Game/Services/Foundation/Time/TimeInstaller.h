#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Time {

void InstallTime(Engine::Container& container);

}
