#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::MainScreen {

void InstallMainScreen(Engine::Container& container);

void AddMainScreenTypes(Engine::Application& application);

}
