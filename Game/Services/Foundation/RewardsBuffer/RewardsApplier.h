#pragma once

#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

namespace Game::Services::RewardsBuffer {

enum class RewardClaimMode : int32_t {
    Normal,          // the player watches
    SilentRecovery,  // what was left from the last run is given at the start, and nothing is shown
};

// Gives a kind of reward to whoever owns it, in one change of the player's save and without a wait. When it throws, the save
// is as before, and the reward stays pending. What no applier takes goes through the reward service.
class RewardsApplier {
public:
    virtual ~RewardsApplier() = default;
    virtual RewardType Type() const = 0;
    virtual void Apply(const RewardEntry& reward, RewardClaimMode mode) = 0;
};

}
