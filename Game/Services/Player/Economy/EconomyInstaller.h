#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Economy {

void InstallEconomy(Engine::Container& container);

}
