#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Audio {

// Registers the services for sounds and music. The speaker is opened at the end of the boot.
void InstallAudio(Engine::Container& container);

}
