#pragma once

#include "Tools/Levels/LevelText.h"

#include <map>

namespace Tools::Levels {

struct ChosenDeal {
    int seed = 0;
    int moves = 0;  // the level's number of moves
};

// The deals that earlier builds have chosen. The key of a level describes what its deal depends on: its number, its
// options, and the number and kind of words in each category. The words themselves may change. After a change of a locker
// pattern, its deals must be deleted from the file.
using KeptDeals = std::map<std::string, ChosenDeal>;

std::string KeyOf(const LevelText& level);

// Each line has a key, "=", the seed and the number of moves.
KeptDeals ReadDeals(const std::filesystem::path& file);
void WriteDeals(const std::filesystem::path& file, const KeptDeals& deals);

}
