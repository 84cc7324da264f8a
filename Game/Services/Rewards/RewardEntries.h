#pragma once

#include <span>
#include <string>

#include "Game/Services/Localization/ITimerFormatter.h"
#include "Game/Services/Rewards/Reward.h"

namespace Game::Services::Rewards {

// The amount of the first reward of that type, or `otherwise`.
int32_t GetRewardAmount(std::span<const GameRewardEntry> rewards, RewardType type, int32_t otherwise = 0);
bool HasReward(std::span<const GameRewardEntry> rewards, RewardType type);

// "Coins: 50, Moves: 5".
std::string GetRewardEntriesForAnalytics(std::span<const GameRewardEntry> rewards);

// What stands below the picture of a reward: "x5", "30m", or the key of a text. A label takes it with `Write`.
enum class LargeAmounts { Plain, Grouped };
std::string GetRewardAmountText(const GameRewardEntry& reward, const Localization::ITimerFormatter& formatter,
                                LargeAmounts largeAmounts = LargeAmounts::Plain);

}
