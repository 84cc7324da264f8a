#pragma once

#include "Tools/Levels/Language.h"

namespace Tools::Levels {

// Words that are as right in another category of their board, as far as letters can tell: "Saloon" hides a loon, "Boat" rhymes
// with goat, and "House" makes a boat of "___ boat". Only a reader finds those that are right by their meaning.
std::vector<std::string> FindTrueElsewhere(const Language& language);

// Categories that players still know from an earlier level under another name: all of their words but one
// are the same.
std::vector<std::string> FindRenamedCategories(std::span<const LevelText> levels);

}
