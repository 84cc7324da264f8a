#include "Game/Services/Foundation/Rewards/RewardEntries.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

#include <algorithm>

namespace Game::Services::Rewards {

RECORD_MEMBERS(GameRewardEntry, "Game.Services.Rewards.GameRewardEntry", type, amount)

int32_t GetRewardAmount(std::span<const GameRewardEntry> rewards, RewardType type, int32_t otherwise) {
    const auto found = std::ranges::find(rewards, type, &GameRewardEntry::type);
    return found == rewards.end() ? otherwise : found->amount;
}

bool HasReward(std::span<const GameRewardEntry> rewards, RewardType type) {
    return std::ranges::find(rewards, type, &GameRewardEntry::type) != rewards.end();
}

static std::string_view NameForAnalytics(RewardType type) {
    switch (type) {
        case RewardType::Joker:
            return "WildJoker";
        case RewardType::ReviveMoves:
            return "Moves";
        case RewardType::InfiniteLives:
            return "InfiniteLivesDurationSeconds";
        default:
            return Engine::NameOf(type);
    }
}

std::string GetRewardEntriesForAnalytics(std::span<const GameRewardEntry> rewards) {
    std::string text;
    for (const GameRewardEntry& reward : rewards) {
        if (!text.empty()) text += ", ";
        // A reward without a type leaves an empty entry: "Coins: 50, , Moves: 5".
        if (reward.type == RewardType::None) continue;
        text += std::string(NameForAnalytics(reward.type)) + ": " + std::to_string(reward.amount);
    }
    return text;
}

}
