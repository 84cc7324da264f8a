#pragma once

#include <cstdint>

namespace Game::Services::LiveOps {

// The spades that a won level gives during the digging event.
class DiggingWinScreenRewardProvider {
public:
    virtual ~DiggingWinScreenRewardProvider() = default;
    virtual bool IsRewardAvailable() const = 0;
    virtual int32_t RewardAmount() const = 0;
};

}
