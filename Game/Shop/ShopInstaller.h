#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Shop {

void InstallShop(Engine::Container& container);

void AddShopTypes(Engine::Application& application);

}
