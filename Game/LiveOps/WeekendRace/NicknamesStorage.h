#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::LiveOps::WeekendRace {

// What rivals are called.
struct NicknamesStorage {
    std::vector<std::string> nicknames;
    RECORD(NicknamesStorage);
};

}
