#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::RewardsBuffer {

using Rewards::RewardType;

// What a reward was won with.
enum class RewardOrigin : int32_t {
    Common = 0,
    InGameStreak = 1,
    WinStreak = 2,
    StarterPack = 4,
    PiggyBank = 8,
    PuzzleEvent = 16,
    Digging = 32,
    LevelRewardMultiplier = 64,
    Events = 62,
};
ENUM_NAMES(RewardOrigin, Common, InGameStreak, WinStreak, StarterPack, PiggyBank, PuzzleEvent, Digging,
           LevelRewardMultiplier, Events)

// A reward that was won and not given yet.
struct RewardEntry {
    RewardType type{};
    RewardOrigin origin = RewardOrigin::Common;
    int32_t amount = 0;
    RECORD(RewardEntry);

    std::string ToString() const;  // "Common-coins-50"
};

struct PendingRewardsData {
    std::vector<RewardEntry> rewards;
    RECORD(PendingRewardsData);
};

// One entry for each type and origin.
void AddTo(std::vector<RewardEntry>& rewards, const RewardEntry& reward);

// "'Common-coins-10', 'WinStreak-keys-2'", or "empty".
std::string ToLogString(std::span<const RewardEntry> rewards);

// The sum of those with exactly this type and origin.
int32_t Amount(std::span<const RewardEntry> rewards, RewardType type, RewardOrigin origin);

std::vector<RewardEntry> GetRewardsWithOrigin(std::span<const RewardEntry> rewards, RewardOrigin origin);
std::vector<RewardEntry> GetRewardsWithType(std::span<const RewardEntry> rewards, RewardType type);

// One entry for each type, in the order in which they first come, as if all had this origin.
std::vector<RewardEntry> CombineToOrigin(std::span<const RewardEntry> rewards, RewardOrigin origin);

// The sum, or the largest number there is.
int32_t AddAmounts(int32_t one, int32_t other);

}
