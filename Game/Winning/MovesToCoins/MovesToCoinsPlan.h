#pragma once

#include <cstdint>
#include <vector>

namespace Game::Winning {

// One flying coin. It stands for one or several moves.
struct MovesToCoinsStep {
    int32_t index = 0;
    int32_t count = 0;         // number of all flying coins
    int32_t displayValue = 0;  // number on the coins counter after this coin
    int32_t addedValue = 0;
    int32_t movesLeft = 0;  // moves that are left after this coin

    bool operator==(const MovesToCoinsStep&) const = default;
};

namespace MovesToCoinsPlan {

// Creates one coin for each move. If `maxVisualCoins` is above 0, it limits the number of coins, and each coin may stand
// for several moves.
std::vector<MovesToCoinsStep> Build(int32_t startCoins, int32_t moves, int32_t moveCost, int32_t maxVisualCoins);

}

}
