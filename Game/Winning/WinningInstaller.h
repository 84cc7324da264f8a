#pragma once

#include "Engine/Composition/Container.h"

namespace Engine {
class Application;
}

namespace Game::Winning {

// Registers the win screens and the popups in which the player chooses boosters.
void InstallWinning(Engine::Container& container);

void AddWinningTypes(Engine::Application& application);

}
