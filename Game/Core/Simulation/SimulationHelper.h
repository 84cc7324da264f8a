/*
 * Compares a simulated game with its level, either by its step count or by how much of the move
 * limit a lost game used.
 */
#pragma once

#include <cmath>
#include <cstdint>
#include <cstdlib>

#include "Game/Core/Levels/LevelDto.h"
#include "Game/Core/Simulation/SimulationController.h"

namespace Game::Core::inline Simulation::SimulationHelper {

// Returns whether a simulated game took about as many steps as the level allows.
inline bool IsWithinPercentRange(int32_t levelSteps, int32_t currentStepsAmount, bool isStableMoves, float accuracy) {
    // Levels without a usable target accept any step count.
    if (accuracy <= 0.0f || !isStableMoves || levelSteps < 0) {
        return true;
    }
    // Half of the rounded range is allowed on either side. With levelSteps 50 and accuracy 25,
    // 12.5 rounds to 13, the shift gives 6, and 44 to 56 steps pass.
    const float range = static_cast<float>(levelSteps) * accuracy / 100.0f;
    const int32_t tolerance = static_cast<int32_t>(std::round(range)) >> 1;
    return std::abs(levelSteps - currentStepsAmount) <= tolerance;
}

inline bool IsWithinPercentRange(int32_t levelSteps, int32_t currentStepsAmount, const Levels::LevelDto& level) {
    return IsWithinPercentRange(levelSteps, currentStepsAmount, level.gameplay.isStableMoves,
                                static_cast<float>(level.gameplay.accuracy));
}

inline bool IsLostLate(const SimulationResult& result, const Levels::LevelDto& level) {
    return !result.isWon && static_cast<float>(result.stepsAmount) >= static_cast<float>(level.gameplay.movesLimit) * 0.8f;
}

}
