#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Purchases {

// Registers the way to buy, what is remembered and told of it, and a store that is closed.
void InstallPurchases(Engine::Container& container);

// Opens it: from then on Platform::StoreController sells.
void InstallStore(Engine::Container& container);

}
