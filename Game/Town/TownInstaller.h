#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Town {

void InstallTown(Engine::Container& container);
// Registers only the rules of the town, without its screens.
void InstallTownRules(Engine::Container& container);

void AddTownTypes(Engine::Application& application);

}
