#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Shop {

// Registers the shop with its services, and the popup in which the player chooses how to pay.
void InstallShop(Engine::Container& container);
void AddShopTypes(Engine::Application& application);

}
