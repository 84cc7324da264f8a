#include "Game/LiveOps/WinStreak/WinStreakStages.h"

#include <algorithm>

namespace Game::LiveOps::WinStreak {

// Icons whose names differ from the reward type.
static constexpr std::pair<std::string_view, std::string_view> Icons[] = {
    {"Coins", "coins"}, {"Hint", "boosterHint"}, {"Undo", "boosterUndo"}, {"Joker", "boosterJoker"}};

static std::string ToIcon(std::string_view type) {
    const auto* icon = std::ranges::find(Icons, type, [](const auto& row) { return row.first; });
    return std::string(icon == std::end(Icons) ? type : icon->second);
}

static std::string ToType(std::string_view icon) {
    const auto* type = std::ranges::find(Icons, icon, [](const auto& row) { return row.second; });
    return std::string(type == std::end(Icons) ? icon : type->first);
}

static std::vector<StoredWinStreakAward> MakeAwards(const Services::Configuration::WinStreakAward& award) {
    std::vector<StoredWinStreakAward> awards;
    const auto add = [&](std::string icon, int32_t amount) {
        if (amount > 0) awards.push_back({std::move(icon), amount});
    };
    for (const auto& reward : award.rewards) add(ToIcon(reward.type), reward.amount);
    if (!award.rewards.empty()) return awards;
    add("coins", award.coins);
    for (const auto& booster : award.boosters) add(booster.id, booster.count);
    return awards;
}

std::vector<StoredWinStreakMilestone> MakeStages(const WinStreakConfig& config) {
    std::vector<StoredWinStreakMilestone> stages;
    for (const auto& award : config.winStreakAwards) stages.push_back({MakeAwards(award), award.icon, award.levelsWin});
    return stages;
}

std::vector<NamedReward> RewardsOf(const StoredWinStreakMilestone& stage) {
    std::vector<NamedReward> rewards;
    for (const auto& award : stage.rewards.value_or(std::vector<StoredWinStreakAward>())) {
        rewards.push_back({ToType(award.iconId.value_or("")), award.amount});
    }
    return rewards;
}

int32_t KeysIn(const WinStreakData& data, int32_t stage) {
    const auto& [filling, keys, target] = data.currentStreakMilestoneInfo;
    if (stage == filling) return keys;
    return stage < filling ? data.winStreakMilestones[static_cast<size_t>(stage)].maxProgress : 0;
}

int32_t ShownStage(const WinStreakData& data) {
    const auto count = static_cast<int32_t>(data.winStreakMilestones.size());
    const int32_t filling = data.currentStreakMilestoneInfo.stageIndex;
    const int32_t unclaimed = data.lastClaimedMilestoneIndex + 1;
    return unclaimed < filling ? unclaimed : std::min(std::max(filling, 0), count - 1);
}

float ShownFill(const WinStreakData& data) {
    const int32_t stage = ShownStage(data);
    const int32_t target = stage < 0 ? 0 : data.winStreakMilestones[static_cast<size_t>(stage)].maxProgress;
    return target > 0 ? std::clamp(static_cast<float>(KeysIn(data, stage)) / static_cast<float>(target), 0.0f, 1.0f) : 0;
}

}
