#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Purchases {

// Registers the purchase services, with a store that sells nothing.
void InstallPurchases(Engine::Container& container);

// Replaces the store that sells nothing with the platform's store, Platform::StoreController.
void InstallStore(Engine::Container& container);

}
