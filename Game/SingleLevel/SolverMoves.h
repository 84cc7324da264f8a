#pragma once

#include <vector>

#include "Game/Core/Entities/MoveData.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::SingleLevel {

// The moves with which the solver wins a level. None if it does not.
std::vector<Core::MoveData> FindWinningMoves(const Core::Levels::LevelDto& level);

}
