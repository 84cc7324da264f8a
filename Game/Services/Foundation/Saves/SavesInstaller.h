#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Saves {

void InstallSaves(Engine::Container& container);

}
