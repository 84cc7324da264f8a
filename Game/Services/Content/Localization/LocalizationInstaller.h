#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Localization {

void InstallLocalization(Engine::Container& container);

}
