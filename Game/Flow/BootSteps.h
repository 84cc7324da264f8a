#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers all by which the game gets ready, in its order.
void InstallBootSteps(Engine::Container& container);

// Lets a step run after them that the framework has and this game does without, such as "UserStep".
void AddSpareBootStep(Engine::Container& container, std::string_view name);

}
