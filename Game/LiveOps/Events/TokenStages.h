#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Game::LiveOps::inline Events {

// What tokens have done to one stage.
struct StageFill {
    int32_t stage = 0;  // counted from 0
    int32_t from = 0;
    int32_t to = 0;
    int32_t target = 0;

    bool IsFull() const { return to >= target; }
};

// Tokens fill one stage after the other, from the one at `stage`, which holds `held` already. What is too much for one goes
// into the next; after the last one it is lost. Gives an entry for each stage that has got any.
std::vector<StageFill> FillStages(std::span<const int32_t> targets, int32_t stage, int32_t held, int32_t tokens);

}
