#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Winning {

// Registers the windows that follow a win.
void InstallWinning(Engine::Container& container);

void AddWinningTypes(Engine::Application& application);

}
