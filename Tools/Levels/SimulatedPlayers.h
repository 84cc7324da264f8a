#pragma once

#include "Game/Core/Context/LogicDataContext.h"

#include <vector>

namespace Tools::Levels {

// Simulates people who play a level, each with a different random seed. They overlook some moves.
// Returns the numbers of moves of those who win, in ascending order. Stops as soon as `tooMany` of them get stuck.
std::vector<int> SimulatePlayers(const Game::Core::LogicDataContext& context, int people, int tooMany);

}
