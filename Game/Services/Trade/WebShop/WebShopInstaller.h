#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::WebShop {

// Registers the services of the web shop, and the step that connects it when the game has started.
void InstallWebShop(Engine::Container& container);

}
