#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Widgets {

void InstallWidgets(Engine::Container& container);

}
