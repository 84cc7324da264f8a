#pragma once

#include <optional>
#include <string_view>

#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Services::Saves {

// Reads a save from JSON in which all names start with a capital. Returns nullopt if the text is invalid. Not used yet:
// the recorded end-to-end tests read their saves with PlayerSnapshot.
std::optional<UserData> ReadSnapshot(std::string_view json);

}
