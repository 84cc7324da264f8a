#include "Game/LiveOps/Events/TokenStages.h"

#include <algorithm>

namespace Game::LiveOps::inline Events {

std::vector<StageFill> FillStages(std::span<const int32_t> targets, int32_t stage, int32_t held, int32_t tokens) {
    std::vector<StageFill> filled;
    for (; tokens > 0 && stage < std::ssize(targets); ++stage, held = 0) {
        const int32_t target = targets[static_cast<size_t>(stage)];
        const int32_t taken = std::clamp(target - held, 0, tokens);
        filled.push_back({stage, held, held + taken, target});
        tokens -= taken;
    }
    return filled;
}

}
