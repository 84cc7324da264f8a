#pragma once

#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LockerPattern.h"
#include "Tools/Levels/LevelText.h"

#include <span>

namespace Tools::Levels {

// A level that is ready to be played, and how it does.
struct DealtLevel {
    Game::Core::Levels::Level level;
    int solverSteps = 0;  // moves in which the play-out wins this deal
    int wonDeals = 0;     // of a hundred random ones
};

// Makes a level of a text: lays its cards out, unless a person did, and gives it moves that suit its difficulty. Of many
// deals it takes a usual one that people win as often as the difficulty wants.
//
// Throws std::runtime_error when something is wrong with the level, or when it can't be won within its moves.
DealtLevel DealLevel(const LevelText& text, std::span<const Game::Core::Levels::LockerPattern> lockerPatterns);

}
