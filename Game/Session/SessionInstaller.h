#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Session {

// Registers everything that runs while the player is in the levels.
void InstallSession(Engine::Container& container);

void AddSessionTypes(Engine::Application& application);

}
