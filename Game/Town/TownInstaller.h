#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Town {

// Registers the town, which the player builds with stars.
void InstallTown(Engine::Container& container);
// Registers only the rules of the town, without its screens.
void InstallTownRules(Engine::Container& container);

// Registers the component types of the regions' scenes.
void AddTownTypes(Engine::Application& application);

}
