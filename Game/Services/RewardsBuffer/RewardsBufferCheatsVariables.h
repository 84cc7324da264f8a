#pragma once

#include <cstdint>
#include <string_view>

namespace Game::Services::RewardsBuffer {

// How much testers add with the debug console: coins of origin `Common`, and keys of origin `WinStreak`.
struct RewardsBufferCheatsVariables {
    struct Variable {
        std::string_view name;
        int32_t value = 1;
    };
    Variable coinsAmount{"[Rewards] Coins"};
    Variable winStreakKeysAmount{"[Rewards] WinStreak Keys"};
};

}
