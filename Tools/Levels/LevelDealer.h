#pragma once

#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LockerPattern.h"
#include "Tools/Levels/LevelText.h"

#include <span>

namespace Tools::Levels {

// A level that is ready to be played, and its results with the solver.
struct DealtLevel {
    Game::Core::Levels::Level level;
    int solverSteps = 0;  // moves that the solver needs for this deal
    int wonDeals = 0;     // of 100 random deals, the number that the solver wins; 0 if the text lists the stacks
};

// Makes a level from its text. If the text does not list the cards of each stack, chooses a deal that simulated people
// win as often as the difficulty demands. A text that lists the stacks must also set the number of moves. Throws
// std::runtime_error if the level has a mistake or cannot be won within its moves.
DealtLevel DealLevel(const LevelText& text, std::span<const Game::Core::Levels::LockerPattern> lockerPatterns);

}
