#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Tasks/Task.h"

namespace Game::Flow {

// Registers all by which the game gets ready, in its order.
void InstallBootSteps(Engine::Container& container);

// Does anew what those steps have made of the configuration, if it is another one by now.
Engine::Task<> FollowConfigurationAsync(Engine::Container& container);

// Lets a step run after them that the framework has and this game does without, such as "UserStep".
void AddSpareBootStep(Engine::Container& container, std::string_view name);

}
