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
    int wonDeals = 0;     // number of deals that can be won, of 100 random ones
};

// Makes a level from its text. Deals the cards, unless the text lists the cards of each stack, and sets a number of moves
// that suits the difficulty. Of many deals it chooses a typical one that simulated people win as often as the difficulty
// demands. Throws std::runtime_error if the level has a mistake or cannot be won within its moves.
DealtLevel DealLevel(const LevelText& text, std::span<const Game::Core::Levels::LockerPattern> lockerPatterns);

}
