#pragma once

#include <filesystem>
#include <string>

#include "Engine/Composition/Container.h"

namespace Game::Services::Levels {

// Newer levels are downloaded from `backendUrl`, unless Assets/Settings/ContentHosts.json or the configuration names
// another host.
void InstallLevels(Engine::Container& container, const std::filesystem::path& dataFolder, const std::string& backendUrl);

}
