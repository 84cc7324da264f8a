#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Settings {

void InstallSettings(Engine::Container& container);

}
