#pragma once

#include <string>
#include <vector>

#include "Game/Core/Levels/Level.h"

namespace Game::Services::Levels {

// Checks the moves limit and the cards of a level before it is dealt, and returns all errors. In a valid level, each
// word and each category is in the stock or on a play stack exactly once, and there are no other cards.
std::vector<std::string> Validate(const Core::Levels::Level* level);

}
