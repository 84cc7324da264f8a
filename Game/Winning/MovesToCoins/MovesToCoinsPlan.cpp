#include "Game/Winning/MovesToCoins/MovesToCoinsPlan.h"

#include <algorithm>
#include <cmath>

namespace Game::Winning::MovesToCoinsPlan {

std::vector<MovesToCoinsStep> Build(int32_t startCoins, int32_t moves, int32_t moveCost, int32_t maxVisualCoins) {
    const int32_t count = maxVisualCoins > 0 ? std::min(moves, maxVisualCoins) : moves;
    std::vector<MovesToCoinsStep> steps;
    int32_t previous = 0;
    for (int32_t i = 0; i < count; ++i) {
        const float part = static_cast<float>(i + 1) / static_cast<float>(count) * static_cast<float>(moves);
        const auto gone = static_cast<int32_t>(std::nearbyint(static_cast<double>(part)));
        steps.push_back({.index = i,
                         .count = count,
                         .displayValue = startCoins + moveCost * gone,
                         .addedValue = (gone - previous) * moveCost,
                         .movesLeft = moves - gone});
        previous = gone;
    }
    return steps;
}

}
