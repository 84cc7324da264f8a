#pragma once

#include <vector>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::SingleLevel {

// The moves with which the solver wins the level. Empty if it does not find a win.
std::vector<Core::MoveData> FindWinningMoves(const Core::Levels::LevelDto& level);

}
