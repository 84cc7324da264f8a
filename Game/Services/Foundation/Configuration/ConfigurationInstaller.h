#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Services::Configuration {

// Every registered IRemoteConfigUpdateHandler is notified of updates.
void InstallConfiguration(Engine::Container& container, const std::filesystem::path& dataFolder);

}
