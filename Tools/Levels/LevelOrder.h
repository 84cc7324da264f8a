#pragma once

#include "Tools/Levels/LevelText.h"

#include <span>

// Each function returns a message for each fault, with the file and line of the level.
namespace Tools::Levels {

// Words that return too soon, and too many hard levels in a row.
std::vector<std::string> FindRepetitions(std::span<const LevelText> levels);

// More than two levels in a row that have a category with a gap, such as "___ key".
std::vector<std::string> FindGapsInARow(std::span<const LevelText> levels);

// Very hard and super hard levels that are not followed by a snack: an easy level with few cards.
std::vector<std::string> FindMissingSnacks(std::span<const LevelText> levels);

// Groups of fifty levels without a feast, which is a long and easy level. The last level must be a feast, too.
std::vector<std::string> FindMissingFeasts(std::span<const LevelText> levels);

// Groups of ten levels without a surprise, which is a board that looks unlike most others. The first 30 levels need no
// surprise.
std::vector<std::string> FindMissingSurprises(std::span<const LevelText> levels);

}
