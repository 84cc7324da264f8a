#pragma once

#include "Tools/Levels/LevelText.h"

#include <span>

// The way from level to level, as players feel it. What is wrong with it comes as a line for each fault, with the place of its
// level.
namespace Tools::Levels {

// A word that players have just had, or one hard level after the other.
std::vector<std::string> FindRepetitions(std::span<const LevelText> levels);

// The third level in a row that has a gap to fill, such as "___ key".
std::vector<std::string> FindGapsInARow(std::span<const LevelText> levels);

// Very hard levels that no snack follows: an easy board of a few cards.
std::vector<std::string> FindMissingSnacks(std::span<const LevelText> levels);

// Fifty levels without a feast, and a last level that is none: a long board that nobody loses.
std::vector<std::string> FindMissingFeasts(std::span<const LevelText> levels);

// Ten levels without a board that looks unlike the others: of two categories, of pairs, all in order.
std::vector<std::string> FindMissingSurprises(std::span<const LevelText> levels);

}
