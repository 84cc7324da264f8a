#pragma once

#include "Game/Core/Levels/Level.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Ads {

// After what a level may pause for an advertisement.
enum class AdBreakTriggerType : int32_t { RestoreStock, MovesMade, CategoryComplete };
ENUM_NAMES(AdBreakTriggerType, RestoreStock, MovesMade, CategoryComplete)

struct AdBreakPayload : AdsShowPayload {
    int32_t levelRemainingStepsPercent = 0;
    Core::Levels::LevelDifficulty levelDifficulty = Core::Levels::LevelDifficulty::Standard;
};

// Decides whether a level pauses for an advertisement, and shows it.
class IAdsBreakService {
public:
    virtual ~IAdsBreakService() = default;
    virtual bool InProgress() const = 0;
    virtual Engine::Task<bool> TryShowAdBreak(AdBreakTriggerType trigger, AdBreakPayload payload) = 0;
    // The player begins the level anew.
    virtual void ResetCurrentLevelIntersCount() = 0;
};

// Waits for the right moment.
class IAdsBreakDelay {
public:
    virtual ~IAdsBreakDelay() = default;
    virtual Engine::Task<> WaitBeforeAdBreak() = 0;
};

}
