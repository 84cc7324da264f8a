#pragma once

#include <filesystem>

#include "Engine/Composition/Container.h"

namespace Game::Services::Configuration {

// Registers the configuration, the services that keep it up to date, and the feature flags. The container must already
// have the storage and the access to the backend. Every registered IRemoteConfigUpdateHandler is notified of updates.
void InstallConfiguration(Engine::Container& container, const std::filesystem::path& dataFolder);

}
