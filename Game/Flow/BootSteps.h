#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/Task.h"

namespace Game::Flow {

void InstallBootSteps(Engine::Container& container);

// Applies the configuration to events, offers and downloadable assets again, because it may have changed since startup.
Engine::Task<> ApplyNewConfigurationAsync(Engine::Container& container);

// Adds a step that this game normally does not run, such as "UserStep". For tests.
void AddUnusedBootStep(Engine::Container& container, std::string_view name);

}
