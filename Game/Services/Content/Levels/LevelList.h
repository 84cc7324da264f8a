#pragma once

#include "Engine/Application/Arguments.h"

namespace Game::Services::Levels {

// Prints the levels that are shipped in the language behind "--levels", English unless said: their moves, the moves in which
// the solver wins, and their difficulty.
int ListLevels(const Engine::Arguments& arguments);

}
