#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Level {

void InstallLevel(Engine::Container& container);

void AddLevelTypes(Engine::Application& application);

}
