#pragma once

#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

namespace Game::Services::RewardsBuffer {

enum class RewardClaimMode : int32_t {
    Normal,
    SilentRecovery,  // without animations, for example at the start for rewards left over from the last run
};

// Gives the player the pending rewards of one type. `Apply` must make all its changes to the player's save before it
// returns. If it throws, its changes are undone, and the reward stays pending. If a type has no applier, IRewardService
// gives its rewards.
class RewardsApplier {
public:
    virtual ~RewardsApplier() = default;
    virtual RewardType Type() const = 0;
    virtual void Apply(const RewardEntry& reward, RewardClaimMode mode) = 0;
};

}
