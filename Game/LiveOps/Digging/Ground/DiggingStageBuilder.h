#pragma once

#include "Game/LiveOps/Digging/Ground/DiggingStage.h"
#include "Game/Services/Foundation/Saves/Records/Digging.h"

namespace Game::LiveOps::Digging::inline Ground {

using Services::Saves::DiggingPlacedBonus;
using Services::Saves::DiggingPlacedHiddenObject;
using Services::Saves::DiggingPlacedMole;
using Services::Saves::DiggingStageState;

enum class DiggingCellKind : uint8_t { Normal, Heavy, Unbreakable };
enum class DiggingMoleOrientation : uint8_t { Horizontal, Vertical };
enum class DiggingMoleDirection : uint8_t { Forward, Backward };

// By which the ground of a stage is mixed: the same for the same three numbers, and never 0.
int32_t MixDiggingSeed(int32_t playerSeed, int32_t launchCount, int32_t stageIndex);

// The ground as the player finds it. With the seed 0 everything lies where the stage says; any other one mixes it. What finds no
// place is left out. None if the stage cannot be right.
std::optional<DiggingStageState> BuildDiggingStage(const DiggingStage& stage, int32_t stageIndex, int32_t seed);

}
