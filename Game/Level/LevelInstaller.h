#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Level {

// Registers the window around the board and the popups that open over it.
void InstallLevel(Engine::Container& container);

// Registers the components of the window around the board, so that templates can use them.
void AddLevelTypes(Engine::Application& application);

}
