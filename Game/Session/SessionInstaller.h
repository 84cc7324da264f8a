#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Session {

// Registers the services for levels and mini-games, and the popups that open on the main screen.
void InstallSession(Engine::Container& container);

void AddSessionTypes(Engine::Application& application);

}
