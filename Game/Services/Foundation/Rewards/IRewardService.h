#pragma once

#include <span>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Rewards {

// Gives the player rewards of any kind, and takes them when they are spent.
class IRewardService {
public:
    virtual ~IRewardService() = default;

    virtual void Give(const GameRewardEntry& reward, const RewardContext& context) = 0;
    // One that fails does not keep the others away. Throws only if all have failed: whoever gets an error has got nothing.
    virtual void Give(std::span<const GameRewardEntry> rewards, const RewardContext& context) = 0;
    // Whether there is somebody who can give rewards of that type. Others are skipped with a warning.
    virtual bool CanGive(RewardType type) const = 0;
    virtual RewardBalance GetBalance(RewardType type) const = 0;
    // False, and nothing taken, if there is not enough.
    virtual bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) = 0;
};

// Does the same for the kinds of reward that belong together.
class IRewardProcessor {
public:
    virtual ~IRewardProcessor() = default;

    // One that names `None` is asked for all that nobody else names.
    virtual std::vector<RewardType> RewardTypes() const = 0;
    virtual bool CanProcess(RewardType) const { return true; }
    virtual void Process(const GameRewardEntry& reward, const RewardContext& context) = 0;
    virtual RewardBalance GetBalance(RewardType type) const = 0;
    virtual bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) = 0;
};

}
