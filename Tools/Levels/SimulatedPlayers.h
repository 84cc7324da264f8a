#pragma once

#include "Game/Core/Context/LogicDataContext.h"

#include <vector>

namespace Tools::Levels {

struct Habits {
    bool overlooksMoves = true;
    bool paysForTurns = true;  // otherwise gives up when the stock has to be turned over a second time
};

// Simulates people who play a level, each with a different random seed.
// Returns the numbers of moves of those who win, in ascending order. Stops as soon as `tooMany` of them get stuck or
// give up.
std::vector<int> SimulatePlayers(const Game::Core::LogicDataContext& context, int people, int tooMany, Habits habits = {});

}
