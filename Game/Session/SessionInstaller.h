#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Session {

// Registers the stay in the levels.
void InstallSession(Engine::Container& container);

void AddSessionTypes(Engine::Application& application);

}
