#pragma once

#include <cstdint>
#include <vector>

namespace Game::Core::inline Context {

struct StreakStage {
    // The good moves in a row that complete the stage. A good move goes to a home slot or onto a matching card.
    int32_t streakAmount = 0;
    int32_t coins = 0;
};

struct InGameStreakConfig {
    bool enable = false;
    int32_t minLevel = 0;
    bool moveBreakStreak = false;  // every move onto a play stack breaks the streak, even one onto a matching card
    bool stockBreakStreak = false;
    std::vector<StreakStage> streakStages;
};

}
