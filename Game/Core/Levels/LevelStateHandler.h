#pragma once

#include <cstdint>

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Levels/LevelSaveDto.h"
#include "Game/Core/Worlds/LogicWorld.h"

// Converts a level in play into a saved game and back.
namespace Game::Core::Levels::LevelStateHandler {

// Values that are saved with the level, but counted by the board and not by the logic world.
struct SessionState {
    int32_t playedTime = 0;  // seconds
    int32_t visualFeedbackShows = 0;
    int32_t paidRestoreCount = 0;
};

LevelSaveDto CreateLevelSaveDtoFromState(const LevelDto& level, const StarterBoosterLevelRuntimeData& starterBooster,
                                         const LogicWorld& logicWorld, const SessionState& session);

LevelDto ConvertFromSaveDto(const LevelSaveDto& saveDto);

// Number of cards that have never been placed in a home slot. Used jokers and joined puzzle halves are counted, too.
int32_t GetLevelActiveCardFromState(const StableArray<CardEntity>& cardEntities);

LevelOutcome MapToOutcome(GameplayState state);

}
