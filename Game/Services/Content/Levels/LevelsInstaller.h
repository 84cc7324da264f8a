#pragma once

#include <filesystem>
#include <string>

#include "Engine/Composition/Container.h"

namespace Game::Services::Levels {

// Registers the services that find, download and store levels, such as ILevelProvider, and those that save the level in
// play. Newer levels are downloaded from `backendUrl`, unless Assets/Settings/ContentHosts.json or the configuration
// names another host.
//
// The container must also provide the storage, the web client, the log, the configuration of the game, and the
// reachability of the network and the server. A program that only plays the shipped levels can use NoNetwork for the
// reachability.
void InstallLevels(Engine::Container& container, const std::filesystem::path& dataFolder, const std::string& backendUrl);

}
