#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::LiveOps::WeekendRace {

// The names of the rivals.
struct NicknamesStorage {
    std::vector<std::string> nicknames;
    RECORD(NicknamesStorage);
};

}
