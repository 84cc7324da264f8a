#pragma once

#include <filesystem>
#include <string>

#include "Engine/Composition/Container.h"

namespace Game::Services::Levels {

// Registers what finds, downloads and keeps levels: ask for an ILevelProvider, and for the services in Progress for the level in
// play. Newer levels come from the backend at this address unless the settings or the configuration name another host.
//
// The container has to know the storage, the web client, the log, the configuration of the game, and whether there is a
// network and a server: a NoNetwork will do to play the levels that are shipped.
void InstallLevels(Engine::Container& container, const std::filesystem::path& dataFolder, const std::string& backendUrl);

}
