#pragma once

#include <string>
#include <vector>

namespace Tools::Levels {

struct PlayedLevel {
    int difficulty = 0;  // from 0, easy, to 4, super hard
    int categories = 0;
    int cards = 0;
    int movesLimit = 0;
    std::vector<int> needed;  // number of moves that each player needs; 999 if the player does not win
};

// Simulates people who play all levels of a language, in the order of play. `language` is a code such as "en". The
// levels must have been built before.
std::vector<PlayedLevel> PlayShippedLevels(const std::string& language, int people);

}
