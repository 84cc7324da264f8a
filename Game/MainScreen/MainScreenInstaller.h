#pragma once

#include "Engine/Composition/Container.h"

namespace Game::MainScreen {

void InstallMainScreen(Engine::Container& container);

}
