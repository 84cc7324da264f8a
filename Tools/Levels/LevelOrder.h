#pragma once

#include "Tools/Levels/LevelText.h"

#include <span>

namespace Tools::Levels {

// What players notice who come from the levels before: a word that they have just had, or one hard level after the other.
// A line for each, with the place of its level.
std::vector<std::string> FindRepetitions(std::span<const LevelText> levels);

}
