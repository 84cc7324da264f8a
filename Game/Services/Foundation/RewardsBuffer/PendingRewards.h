#pragma once

#include <optional>
#include <span>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::RewardsBuffer {

using Rewards::RewardType;

// The values are flags: `Events` combines those from `WinStreak` to `Digging`. The functions below compare origins
// exactly, so `Events` does not match `Digging` there.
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

// A reward that the player has won but not received yet.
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

// Adds the reward to the entry with the same type and origin, or appends a new entry.
void AddTo(std::vector<RewardEntry>& rewards, const RewardEntry& reward);

std::string ToLogString(std::span<const RewardEntry> rewards);

// The total amount of the entries with this type and origin.
int32_t Amount(std::span<const RewardEntry> rewards, RewardType type, RewardOrigin origin);

std::vector<RewardEntry> GetRewardsWithOrigin(std::span<const RewardEntry> rewards, RewardOrigin origin);
std::vector<RewardEntry> GetRewardsWithType(std::span<const RewardEntry> rewards, RewardType type);

// Merges the entries into one per type, in the order of first appearance. Each gets the given origin.
std::vector<RewardEntry> CombineToOrigin(std::span<const RewardEntry> rewards, RewardOrigin origin);

// The sum, limited to INT32_MAX.
int32_t AddAmounts(int32_t one, int32_t other);

}
