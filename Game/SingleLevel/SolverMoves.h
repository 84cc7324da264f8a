#pragma once

#include <vector>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::SingleLevel {

// Empty if the solver does not find a win.
std::vector<Core::MoveData> FindWinningMoves(const Core::Levels::LevelDto& level);

}
