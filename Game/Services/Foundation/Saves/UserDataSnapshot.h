#pragma once

#include <optional>
#include <string_view>

#include "Game/Services/Foundation/Saves/Records/UserData.h"

namespace Game::Services::Saves {

// The save that a recorded game of the testers begins with: some parts of the player's, as JSON whose names begin with a
// capital. What it does not have is as for a new player. None if the text is no such thing.
std::optional<UserData> ReadSnapshot(std::string_view json);

}
