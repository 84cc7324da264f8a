#pragma once

#include <string>
#include <vector>

#include "Game/Core/Levels/Level.h"

namespace Game::Services::Levels {

// Looks a level through before it is dealt. Gives everything that is wrong with it, nothing for a sound one: every word and
// every category lies in the stock or on a play stack, exactly once, and nothing else does.
std::vector<std::string> Validate(const Core::Levels::Level* level);

}
