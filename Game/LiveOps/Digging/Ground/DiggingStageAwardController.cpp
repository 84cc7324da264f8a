#include "Game/LiveOps/Digging/Ground/DiggingStageAwardController.h"

#include "Game/LiveOps/Digging/DiggingAnalytics.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"

namespace Game::LiveOps::Digging::inline Ground {

using Services::Rewards::RewardContext;
using Services::Rewards::RewardType;

DiggingStageAwardSummary DiggingStageAwardController::Award(int32_t stageNumber) const {
    DiggingStageAwardSummary summary{.stageNumber = stageNumber};
    if (stageNumber < 1 || stageNumber > AwardCount()) return summary;
    const auto& award = Config().stageAwards[static_cast<size_t>(stageNumber - 1)];
    summary.chest = award.icon;
    for (const auto& reward : award.rewards) {
        const auto type = ResolveReward(reward.type);
        if (!type) m_logger.Warning("{0} Grant - unknown reward type '{1}', skipped", "[digging]", reward.type);
        if (type && reward.amount > 0) summary.rewards.push_back({*type, reward.amount});
    }
    return summary;
}

void DiggingStageAwardController::GrantBonusReward(const DiggingPlacedBonus& bonus) {
    const auto type = ResolveReward(bonus.subType.value_or(""));
    if (!type)
        return m_logger.Warning("{0} Grant - unknown reward type '{1}', skipped", "[digging]", bonus.subType.value_or(""));
    const int32_t amount = type == RewardType::InfiniteLives ? bonus.durationSeconds : bonus.amount;
    Pay({{*type, amount}}, {.source = "digging", .placement = "field_bonus"});
}

bool DiggingStageAwardController::GrantStageReward() {
    const auto& event = Data<Saves::DiggingEventData>();
    auto& state = Data<Saves::DiggingEventData>().currentStageState;
    if (!state || !state->isRewardPending || state->isRewardClaimed) return false;
    Pay(Award(event.currentStage).rewards,
        {.source = "digging",
         .placement = "stage_award",
         .contentId = DiggingAnalytics::BuildItemContentId(m_digging.EventId(), event.currentStage, 1),
         .deferCoins = true});
    state->isRewardClaimed = true;
    Save();
    return true;
}

void DiggingStageAwardController::Pay(std::vector<GameRewardEntry> rewards, const RewardContext& context) {
    std::erase_if(rewards, [](const auto& reward) { return reward.amount < 1; });
    const auto tokens =
        std::ranges::partition(rewards, [](auto type) { return type != RewardType::DiggingTokens; }, &GameRewardEntry::type);
    const std::span others(rewards.begin(), tokens.begin());
    // Gives the spades last. If `Give` throws, the award is given again later, and the player must not get the spades
    // twice.
    if (!others.empty()) Get<Services::Rewards::IRewardService>().Give(others, context);
    for (const auto& reward : tokens) {
        m_digging.AddTokens(reward.amount, context.placement, context.contentId, context.placement);
    }
}

}
