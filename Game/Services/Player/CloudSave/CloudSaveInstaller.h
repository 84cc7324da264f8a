#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::CloudSave {

void InstallCloudSave(Engine::Container& container);

}
