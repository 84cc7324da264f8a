#pragma once

#include <cstdint>
#include <vector>

namespace Game::Core::Levels {

struct PatternElement {
    int32_t keyCount = 0;   // for keys: their number; for a locker: the number of keys that open it
    int32_t position = 0;   // 0 is the deepest card
    int32_t container = 0;  // index of the play stack
};

struct LockerData {
    int32_t lockerType = 0;  // a LockerType colour
    PatternElement locker;
    std::vector<PatternElement> keys;
};

// Tells which positions of a level get lockers and keys.
struct LockerPattern {
    int32_t id = 0;
    std::vector<LockerData> lockers;
};

}
