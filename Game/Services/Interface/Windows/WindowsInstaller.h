#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Windows {

void InstallWindows(Engine::Container& container);

}
