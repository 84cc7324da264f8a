#include "Game/Shop/ShopRewardProcessor.h"

#include <algorithm>

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Shop {

using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

bool ShopRewardProcessor::GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) {
    const std::string_view id = Services::Purchases::TrimFullProductId(productId);
    if (id.empty()) return false;
    if (std::ranges::any_of(m_excluders, [&](const auto* excluder) { return excluder->Excludes(id); })) return false;

    auto content = m_packs.GetPackContent(id);
    // Revive moves belong to a level. ReviveMovesOfferProcessor handles them.
    std::erase_if(content, [](const GameRewardEntry& reward) { return reward.type == RewardType::ReviveMoves; });
    if (content.empty()) return false;
    m_rewards.Give(content,
                   {.source = "shop",
                    .placement = placement,
                    .contentId = productId,
                    .levelId = std::to_string(m_userData.Data<Services::Saves::UserProgressData>().lastOpenedLevelId),
                    .deferCoins = showRewardAnimations});
    return true;
}

}
