#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Services::Configuration {

// Registers the configuration, all that keeps it up to date, and the switches of features. The container has to know the
// storage and the access to the backend. Handlers of updates are whatever else is registered as such.
void InstallConfiguration(Engine::Container& container, const std::filesystem::path& dataFolder);

}
