#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::TopBar {

void InstallTopBar(Engine::Container& container);

void AddTopBarTypes(Engine::Application& application);

}
