#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Audio {

// Registers the services for sounds and music. A post-boot step starts the output and applies the player's settings.
void InstallAudio(Engine::Container& container);

}
