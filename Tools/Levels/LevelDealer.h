#pragma once

#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LockerPattern.h"
#include "Tools/Levels/LevelText.h"

#include <span>

namespace Tools::Levels {

struct DealtLevel {
    Game::Core::Levels::Level level;
    int solverSteps = 0;  // moves that the solver needs for this deal
    int wonDeals = 0;     // of 100 random deals, the number that the solver wins; 0 if the text lists the stacks
};

// If the text does not list the cards of each stack, chooses a deal that simulated people win as often as the
// difficulty demands. Throws std::runtime_error if the level has a mistake or cannot be won within its moves.
DealtLevel DealLevel(const LevelText& text, std::span<const Game::Core::Levels::LockerPattern> lockerPatterns);

}
