#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Session {

void InstallSession(Engine::Container& container);

void AddSessionTypes(Engine::Application& application);

}
