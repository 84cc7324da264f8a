#pragma once

#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

namespace Game::Services::RewardsBuffer {

enum class RewardClaimMode : int32_t {
    Normal,          // the player sees the reward
    SilentRecovery,  // without animations, for example at the start for rewards left over from the last run
};

// Gives pending rewards of one type. `Apply` must finish its changes of the save before it returns. If it throws, these
// changes are undone, and the reward stays pending. Types without an applier are given through IRewardService.
class RewardsApplier {
public:
    virtual ~RewardsApplier() = default;
    virtual RewardType Type() const = 0;
    virtual void Apply(const RewardEntry& reward, RewardClaimMode mode) = 0;
};

}
