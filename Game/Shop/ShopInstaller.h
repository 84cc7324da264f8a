#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Shop {

// Registers the shop, what is in its products, and who gives it.
void InstallShop(Engine::Container& container);
void AddShopTypes(Engine::Application& application);

}
