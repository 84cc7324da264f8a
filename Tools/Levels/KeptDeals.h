#pragma once

#include "Game/Core/Levels/LockerPattern.h"
#include "Tools/Levels/LevelText.h"

#include <map>

namespace Tools::Levels {

struct ChosenDeal {
    int seed = 0;
    int moves = 0;  // the level's number of moves
};

// The deals that earlier builds have chosen. The key of a level describes all that its deal depends on: its number, its
// options, the places of its lockers, and the number and kind of words in each category. The words themselves may change.
using KeptDeals = std::map<std::string, ChosenDeal>;

std::string KeyOf(const LevelText& level, const Game::Core::Levels::LockerPattern* lockers = nullptr);

// Each line has a key, "=", the seed and the number of moves.
KeptDeals ReadDeals(const std::filesystem::path& file);
void WriteDeals(const std::filesystem::path& file, const KeptDeals& deals);

}
