#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::CloudSave {

// Registers what keeps the player's progress in the cloud, but for what the player sees of it.
void InstallCloudSave(Engine::Container& container);

}
