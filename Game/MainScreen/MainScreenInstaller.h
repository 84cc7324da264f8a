#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::MainScreen {

// Registers the menu: the main screen, the navigation bar, and the steps that start a level.
void InstallMainScreen(Engine::Container& container);

void AddMainScreenTypes(Engine::Application& application);

}
