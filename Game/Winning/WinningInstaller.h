#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Winning {

void InstallWinning(Engine::Container& container);

void AddWinningTypes(Engine::Application& application);

}
