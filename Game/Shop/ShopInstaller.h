#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Shop {

// Registers what is in the products, and who gives it.
void InstallShop(Engine::Container& container);

}
