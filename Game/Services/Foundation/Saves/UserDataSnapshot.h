#pragma once

#include <optional>
#include <string_view>

#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Services::Saves {

// Reads the save that a recorded test starts with. The JSON contains some parts of the player's save, and its names start
// with a capital. Missing parts are as for a new player. Returns nullopt if the text is invalid.
std::optional<UserData> ReadSnapshot(std::string_view json);

}
