#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

#include <algorithm>
#include <iterator>

namespace Game::Services::RewardsBuffer {

RECORD_MEMBERS(RewardEntry, "Game.Runtime.Services.RewardsBuffer.Models.Current.RewardEntry", type, origin, amount)
RECORD_MEMBERS(PendingRewardsData, "Game.Runtime.Services.RewardsBuffer.Models.Current.PendingRewardsData", rewards)

template <class Enum>
static std::string TextOf(Enum value) {
    const std::string_view name = Engine::NameOf(value);
    return name.empty() ? std::to_string(static_cast<int32_t>(value)) : std::string(name);
}

std::string RewardEntry::ToString() const {
    std::string name = TextOf(type);
    std::ranges::transform(name, name.begin(), [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
    });
    return TextOf(origin) + "-" + name + "-" + std::to_string(amount);
}

void AddTo(std::vector<RewardEntry>& rewards, const RewardEntry& reward) {
    for (RewardEntry& entry : rewards) {
        if (entry.type != reward.type || entry.origin != reward.origin) continue;
        entry.amount = AddAmounts(entry.amount, reward.amount);
        return;
    }
    rewards.push_back(reward);
}

std::string ToLogString(std::span<const RewardEntry> rewards) {
    std::string text;
    for (const RewardEntry& reward : rewards) text += (text.empty() ? "'" : ", '") + reward.ToString() + "'";
    return text.empty() ? "empty" : text;
}

int32_t AddAmounts(int32_t one, int32_t other) {
    return static_cast<int32_t>(std::min<int64_t>(int64_t{one} + other, INT32_MAX));
}

int32_t Amount(std::span<const RewardEntry> rewards, RewardType type, RewardOrigin origin) {
    int32_t sum = 0;
    for (const RewardEntry& reward : rewards) {
        if (reward.type == type && reward.origin == origin) sum = AddAmounts(sum, reward.amount);
    }
    return sum;
}

template <class Value>
static std::vector<RewardEntry> Filter(std::span<const RewardEntry> rewards, Value RewardEntry::* member, Value value) {
    std::vector<RewardEntry> found;
    std::ranges::copy_if(rewards, std::back_inserter(found), [&](const auto& reward) { return reward.*member == value; });
    return found;
}

std::vector<RewardEntry> GetRewardsWithOrigin(std::span<const RewardEntry> rewards, RewardOrigin origin) {
    return Filter(rewards, &RewardEntry::origin, origin);
}

std::vector<RewardEntry> GetRewardsWithType(std::span<const RewardEntry> rewards, RewardType type) {
    return Filter(rewards, &RewardEntry::type, type);
}

std::vector<RewardEntry> CombineToOrigin(std::span<const RewardEntry> rewards, RewardOrigin origin) {
    std::vector<RewardEntry> combined;
    for (const RewardEntry& reward : rewards) {
        const auto found = std::ranges::find(combined, reward.type, &RewardEntry::type);
        if (found == combined.end()) {
            combined.push_back({reward.type, origin, reward.amount});
        } else {
            found->amount = AddAmounts(found->amount, reward.amount);
        }
    }
    return combined;
}

}
