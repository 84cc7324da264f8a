#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Audio {

void InstallAudio(Engine::Container& container);

}
