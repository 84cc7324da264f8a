#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Widgets {

// Registers what the buttons of features on the main screen have in common.
void InstallWidgets(Engine::Container& container);

}
