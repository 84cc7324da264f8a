#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::WebShop {

void InstallWebShop(Engine::Container& container);

}
