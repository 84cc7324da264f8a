#include "Game/LiveOps/DecoyOffer/DecoyOfferRewardProcessor.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::DecoyOffer {

// Reads types in letters of any size, unlike GetPackContent: the player has paid.
std::vector<GameRewardEntry> DecoyOfferRewardProcessor::GetRewards(std::string_view productId) const {
    std::vector<GameRewardEntry> rewards;
    const auto* type = m_rewards.FindActiveOfferType(productId);
    const auto* content = type ? SelectPaidContent(m_rewards.SelectBestContent(*type), type->contents) : nullptr;
    if (!content) return rewards;
    for (const auto& reward : content->rewards) {
        if (reward.amount <= 0) continue;
        if (const auto rewardType = reward.Type()) {
            rewards.push_back({*rewardType, reward.amount});
        } else {
            m_logger.Warning("{0} GiveReward - unknown reward type '{1}', skipped", LogTag, reward.type);
        }
    }
    return rewards;
}

void DecoyOfferRewardProcessor::OnGiven(std::string_view show) {
    auto& saved = Data<Saves::DecoyOfferData>();
    if (show == std::to_string(saved.showTimesCount)) {
        saved.finishReasonType = static_cast<int32_t>(OfferFinishReason::Purchased);
    }
}

}
