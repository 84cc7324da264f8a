#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Town {

// Registers the town that is built with stars.
void InstallTown(Engine::Container& container);
// The same without all that is seen of it.
void InstallTownRules(Engine::Container& container);

// Makes what stands in regions known to the templates of an application.
void AddTownTypes(Engine::Application& application);

}
