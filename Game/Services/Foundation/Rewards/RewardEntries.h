#pragma once

#include <span>
#include <string>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Rewards {

// The amount of the first reward of this type.
int32_t GetRewardAmount(std::span<const GameRewardEntry> rewards, RewardType type, int32_t otherwise = 0);
bool HasReward(std::span<const GameRewardEntry> rewards, RewardType type);

// Lists the rewards: "Coins: 50, Moves: 5".
std::string GetRewardEntriesForAnalytics(std::span<const GameRewardEntry> rewards);

}
