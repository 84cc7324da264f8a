#pragma once

#include <cstdint>
#include <vector>

namespace Game::Winning {

// One coin of those into which moves turn.
struct MovesToCoinsStep {
    int32_t index = 0;
    int32_t count = 0;         // of all coins that fly
    int32_t displayValue = 0;  // what the player has with it
    int32_t addedValue = 0;    // what it is worth
    int32_t movesLeft = 0;     // after it

    bool operator==(const MovesToCoinsStep&) const = default;
};

namespace MovesToCoinsPlan {

// As many coins as there are moves, but no more than `maxVisualCoins` if that is above 0: then each stands for several moves.
std::vector<MovesToCoinsStep> Build(int32_t startCoins, int32_t moves, int32_t moveCost, int32_t maxVisualCoins);

}

}
