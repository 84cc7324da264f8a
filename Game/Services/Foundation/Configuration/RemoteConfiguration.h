#pragma once

#include <filesystem>

#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Modules/Segmentation/RemoteData.h"

namespace Game::Services::Configuration {

// The configuration of the game at hand: what it is shipped with, and over it what the backend has chosen for this
// player. It stays in its place while the game runs, so whoever needs a section takes a reference to it, once, and reads
// what holds now:
//
//     c.Get<LivesConfig>()
//
// An update replaces lists whole. What lies in one is gone then: copy it before you wait for anything.
using RemoteConfiguration = Velmora::Segmentation::RemoteData<GameplayRemoteConfigs>;

// Lays a file of sections over others. It is JSON with comments. Throws a std::runtime_error that says what is wrong.
void ReadSections(const std::filesystem::path& file, GameplayRemoteConfigs& configs);

// What the game is shipped with: the sections of every file in Assets/Settings/Configuration.
GameplayRemoteConfigs ReadShippedConfiguration();

}
