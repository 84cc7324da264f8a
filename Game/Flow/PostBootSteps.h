#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Flow {

// Registers what is made ready last, when the player and the configuration are known. Rooms add steps of their own.
void InstallPostBootSteps(Engine::Container& container);

}
