#pragma once

#include <filesystem>

#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Modules/Segmentation/RemoteData.h"

namespace Game::Services::Configuration {

// The current configuration of the game: the shipped values, overwritten by the values that the backend has chosen for
// this player. The object stays at the same address while the game runs. Each section is also a service. A class that
// needs a section keeps a reference to that section, and so always reads the current values:
//
//     const LivesConfig& m_config = Get<LivesConfig>();
//
// An update replaces whole lists. A reference to an element of a list is then dangling, so copy the element before a
// co_await.
using RemoteConfiguration = Velmora::Segmentation::RemoteData<GameplayRemoteConfigs>;

// Reads a JSON file, which may have comments, into `configs`. Values that are missing in the file stay as they are.
// Throws a std::runtime_error that names the file and the mistake.
void ReadSections(const std::filesystem::path& file, GameplayRemoteConfigs& configs);

// The shipped configuration: the sections of all files in Assets/Settings/Configuration.
GameplayRemoteConfigs ReadShippedConfiguration();

}
