#pragma once

#include <optional>

#include "Game/Core/Levels/LevelDto.h"

namespace Game::Core::inline Simulation {

// What is to be expected of a level, for those who make it.
//
// Players get a new deal every time, so the level is played out in 100 of them, always the same, and once as it is
// written. The strategies that play are no masters: a person who thinks will do better.
struct LevelAssessment {
    int dealsPlayed = 0;
    int dealsWon = 0;                // within the moves that the level allows
    std::optional<int> fewestMoves;  // of all deals that can be won, whatever the limit
    std::optional<int> usualMoves;   // half of them take no more
    std::optional<int> movesAsWritten;

    bool CanBeWon() const { return dealsWon > 0; }
    // From 0, when every deal is won, to 1, when none is.
    float Hardness() const { return 1.0f - static_cast<float>(dealsWon) / static_cast<float>(dealsPlayed); }
};

LevelAssessment AssessLevel(const Levels::LevelDto& level);

}
