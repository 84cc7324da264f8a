#pragma once

#include "Game/Core/Context/LogicDataContext.h"

#include <vector>

namespace Tools::Levels {

// Lets as many people play the level of the context, each with luck of their own. Unlike the solver they overlook cards, and
// they get stuck where people do. Returns the moves of those who finish, from the quickest to the slowest.
std::vector<int> LetPeoplePlay(const Game::Core::LogicDataContext& context, int people);

}
