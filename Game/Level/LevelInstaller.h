#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Level {

// Registers the screen around the board and the windows that open over it.
void InstallLevel(Engine::Container& container);

// Makes the parts of that screen known to the templates of an application.
void AddLevelTypes(Engine::Application& application);

}
