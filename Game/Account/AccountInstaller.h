#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Account {

void InstallAccount(Engine::Container& container);

}
