#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::WebShop {

// Registers the web shop: its payment provider, its reconciliation of paid orders, and AppChargeStartup, which starts it.
void InstallWebShop(Engine::Container& container);

}
