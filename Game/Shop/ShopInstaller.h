#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Shop {

// Registers the shop with its services, and the popup in which the player chooses how to pay.
void InstallShop(Engine::Container& container);

// Registers the components of the shop, so that templates can use them.
void AddShopTypes(Engine::Application& application);

}
