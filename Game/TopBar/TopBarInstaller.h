#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::TopBar {

// Registers the window at the top of the screen and its counters.
void InstallTopBar(Engine::Container& container);

void AddTopBarTypes(Engine::Application& application);

}
