#pragma once

#include <string>
#include <vector>

namespace Tools::Levels {

// A shipped level, and how many moves simulated people need for it.
struct PlayedLevel {
    int difficulty = 0;  // from 0, easy, to 4, super hard
    int categories = 0;
    int cards = 0;
    int movesLimit = 0;
    std::vector<int> needed;  // one number for each player. 999 for those who get stuck
};

// Lets people play all levels of a language, "en" or "de", in their order. The build must have dealt them.
std::vector<PlayedLevel> PlayShippedLevels(const std::string& language, int people);

}
