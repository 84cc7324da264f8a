#pragma once

#include "Tools/Levels/Language.h"

namespace Tools::Levels {

// Finds words that also fit another category of their level by their letters: "Saloon" hides a loon, "Boat" rhymes with
// goat, and "House" also fits "___ boat".
std::vector<std::string> FindAmbiguousWords(const Language& language);

// Finds categories with the same words as a category of the 99 levels before. One word may differ, but at least three
// must be the same.
std::vector<std::string> FindRenamedCategories(std::span<const LevelText> levels);

}
