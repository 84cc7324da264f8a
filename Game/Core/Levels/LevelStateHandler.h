#pragma once

#include <cstdint>

#include "Game/Core/Context/IStarterBoosterService.h"
#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Levels/LevelSaveDto.h"
#include "Game/Core/Worlds/LogicWorld.h"

// A level in play becomes a saved game, and a saved game a level again.
namespace Game::Core::Levels::LevelStateHandler {

// What the worlds of the rules do not know.
struct SessionState {
    int32_t playedTime = 0;  // seconds
    int32_t visualFeedbackShows = 0;
    int32_t paidRestoreCount = 0;
};

LevelSaveDto CreateLevelSaveDtoFromState(const LevelDto& level, const StarterBoosterLevelRuntimeData& starterBooster,
                                         const LogicWorld& logicWorld, const SessionState& session);

LevelDto ConvertFromSaveDto(const LevelSaveDto& saveDto);

// Cards that have not gone home yet.
int32_t GetLevelActiveCardFromState(const StableArray<CardEntity>& cardEntities);

LevelOutcome MapToOutcome(GameplayState state);

}
