#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::WebShop {

// Registers the web shop: who sells there, who gives what was paid for, and what gets it going at the end of the start.
void InstallWebShop(Engine::Container& container);

}
