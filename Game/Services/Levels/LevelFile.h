#pragma once

#include "Engine/Records/Record.h"
#include "Game/Core/Levels/Level.h"
#include "Game/Core/Levels/LockerPattern.h"

// A level as JSON, and the locker patterns of the configuration.
namespace Game::Core::Levels {

OUTSIDE_RECORD(WordData);
OUTSIDE_RECORD(Category);
OUTSIDE_RECORD(CardColumn);
OUTSIDE_RECORD(Level);

OUTSIDE_RECORD(PatternElement);
OUTSIDE_RECORD(LockerData);
OUTSIDE_RECORD(LockerPattern);

}

namespace Game::Services::Levels {

// Which levels have lockers, and where these lie.
struct LockersConfig {
    bool enable = false;
    int32_t minLevel = 0;
    std::vector<Core::Levels::LockerPattern> patterns;
    RECORD(LockersConfig);
};

}
