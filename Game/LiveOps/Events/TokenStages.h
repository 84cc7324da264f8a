#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Game::LiveOps::inline Events {

struct StageFill {
    int32_t stage = 0;  // counted from 0
    int32_t from = 0;
    int32_t to = 0;
    int32_t target = 0;

    bool IsFull() const { return to >= target; }
};

// Distributes `tokens` over the stages, beginning at the index `stage`. That stage already contains `held` tokens.
// `targets` are the numbers of tokens that the stages need. Surplus tokens go into the next stage. After the last
// stage, they are lost. Returns an entry for each stage until the tokens run out.
std::vector<StageFill> FillStages(std::span<const int32_t> targets, int32_t stage, int32_t held, int32_t tokens);

}
