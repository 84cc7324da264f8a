#pragma once

#include "Game/Core/Levels/Level.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Ads {

enum class AdBreakTriggerType : int32_t { RestoreStock, MovesMade, CategoryComplete };
ENUM_NAMES(AdBreakTriggerType, RestoreStock, MovesMade, CategoryComplete)

struct AdBreakPayload : AdsShowPayload {
    int32_t levelRemainingStepsPercent = 0;
    Core::Levels::LevelDifficulty levelDifficulty = Core::Levels::LevelDifficulty::Standard;
};

// Decides whether a level pauses for an ad, and shows it.
class IAdsBreakService {
public:
    virtual ~IAdsBreakService() = default;
    virtual bool InProgress() const = 0;
    virtual Engine::Task<bool> TryShowAdBreak(AdBreakTriggerType trigger, AdBreakPayload payload) = 0;
    // Call it when the player restarts the level.
    virtual void ResetCurrentLevelIntersCount() = 0;
};

// Delays the ad until the board is still.
class IAdsBreakDelay {
public:
    virtual ~IAdsBreakDelay() = default;
    virtual Engine::Task<> WaitBeforeAdBreak() = 0;
};

}
