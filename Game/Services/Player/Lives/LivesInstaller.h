#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Lives {

void InstallLives(Engine::Container& container);

}
