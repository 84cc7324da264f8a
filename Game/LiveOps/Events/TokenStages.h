#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace Game::LiveOps::inline Events {

// How far tokens have filled one stage.
struct StageFill {
    int32_t stage = 0;  // counted from 0
    int32_t from = 0;
    int32_t to = 0;
    int32_t target = 0;

    bool IsFull() const { return to >= target; }
};

// Fills the stages in order with `tokens`, beginning at `stage`, which already holds `held`. Surplus tokens go into the next
// stage; after the last one they are lost. Returns an entry for each stage that got tokens.
std::vector<StageFill> FillStages(std::span<const int32_t> targets, int32_t stage, int32_t held, int32_t tokens);

}
