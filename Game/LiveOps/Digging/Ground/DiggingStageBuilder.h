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

// Returns a seed for BuildDiggingStage. It is never 0, because that would switch off the random positions.
int32_t MixDiggingSeed(int32_t playerSeed, int32_t launchCount, int32_t stageIndex);

// With the seed 0, everything is where the stage defines it. With other seeds, the stones stay there, but objects,
// bonuses and moles get random positions. Those that don't fit are left out. Returns nullopt if the size of the grid is
// invalid.
std::optional<DiggingStageState> BuildDiggingStage(const DiggingStage& stage, int32_t stageIndex, int32_t seed);

}
