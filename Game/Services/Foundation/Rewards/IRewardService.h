#pragma once

#include <span>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Rewards {

class IRewardService {
public:
    virtual ~IRewardService() = default;

    virtual void Give(const GameRewardEntry& reward, const RewardContext& context) = 0;
    // If one reward fails, the others are still given. Throws only if all have failed, so after an exception the player
    // has got nothing.
    virtual void Give(std::span<const GameRewardEntry> rewards, const RewardContext& context) = 0;
    // Whether rewards of this type are supported. `Give` skips unsupported types and logs a warning.
    virtual bool CanGive(RewardType type) const = 0;
    virtual RewardBalance GetBalance(RewardType type) const = 0;
    virtual bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) = 0;
};

// Handles certain types of reward for the IRewardService.
class IRewardProcessor {
public:
    virtual ~IRewardProcessor() = default;

    // A processor that returns `None` handles all types that no other processor returns.
    virtual std::vector<RewardType> RewardTypes() const = 0;
    virtual bool CanProcess(RewardType) const { return true; }
    virtual void Process(const GameRewardEntry& reward, const RewardContext& context) = 0;
    virtual RewardBalance GetBalance(RewardType type) const = 0;
    virtual bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) = 0;
};

}
