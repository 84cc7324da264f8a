#pragma once

#include "Engine/Application/Arguments.h"

namespace Game::Services::Levels {

// Prints a table of the shipped levels with their difficulty, their moves limit, and the moves that the solver needs to
// win. The argument "--levels" selects the language, "en" by default.
int ListLevels(const Engine::Arguments& arguments);

}
