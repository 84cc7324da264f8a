#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Audio {

// Registers everything that is heard. The loudspeaker is opened at the end of the boot.
void InstallAudio(Engine::Container& container);

}
