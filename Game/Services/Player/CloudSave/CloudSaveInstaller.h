#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::CloudSave {

// Registers the cloud save without its windows.
void InstallCloudSave(Engine::Container& container);

}
