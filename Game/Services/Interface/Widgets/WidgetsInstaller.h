#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Widgets {

// Registers the services for the buttons of features on the main screen.
void InstallWidgets(Engine::Container& container);

}
