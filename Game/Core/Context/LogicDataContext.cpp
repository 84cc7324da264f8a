/*
 * Decides which optional features are on in the current level; without a level number or a
 * service, the booster queries answer no.
 */
#include "Game/Core/Context/LogicDataContext.h"

namespace Game::Core::inline Context {

bool LogicDataContext::IsAnyStarterBoosterAvailable() const {
    return currentLevel && starterBoosterService && starterBoosterService->IsAnyBoosterAvailable(LevelNumber());
}

bool LogicDataContext::IsBoosterAvailable(BoosterType boosterType) const {
    return currentLevel && starterBoosterService && starterBoosterService->IsBoosterAvailable(boosterType, LevelNumber());
}

// Without a service the answer is true, so a booster then costs a move.
bool LogicDataContext::ShouldSpendMoveOnBooster() const {
    return !starterBoosterService || starterBoosterService->ShouldSpendMoveOnBooster();
}

const MagnetSearchSequence* LogicDataContext::GetMagnetSearchSequence() const {
    return starterBoosterService ? starterBoosterService->GetMagnetSearchSequence(LevelNumber()) : nullptr;
}

// If currentLevel is 4, LevelNumber() is 5, which satisfies a minLevel of 5.
bool LogicDataContext::IsInGameStreakAvailable() const {
    return inGameStreakConfig.enable && !inGameStreakConfig.streakStages.empty() && currentLevel &&
           LevelNumber() >= inGameStreakConfig.minLevel;
}

}
