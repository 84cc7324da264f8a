#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::LiveOps::WeekendRace {

// The names that the rivals can get.
struct NicknamesStorage {
    std::vector<std::string> nicknames;
    RECORD(NicknamesStorage);
};

}
