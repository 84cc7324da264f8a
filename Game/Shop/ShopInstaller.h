#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Shop {

// Registers the shop, the contents of its products, and the processors that give their rewards.
void InstallShop(Engine::Container& container);
void AddShopTypes(Engine::Application& application);

}
