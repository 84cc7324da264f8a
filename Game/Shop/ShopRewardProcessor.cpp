#include "Game/Shop/ShopRewardProcessor.h"

#include <algorithm>

namespace Game::Shop {

using Services::Rewards::GameRewardEntry;
using Services::Rewards::RewardType;

std::string_view TrimFullProductId(std::string_view productId) {
    static constexpr std::string_view StorePrefix = "com.velmoragames.quillbrook.";
    if (productId.starts_with(StorePrefix)) productId.remove_prefix(StorePrefix.size());
    return productId;
}

void ShopRewardProcessor::GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) {
    const std::string_view id = TrimFullProductId(productId);
    if (id.empty()) return;
    if (std::ranges::any_of(m_excluders, [&](const auto* excluder) { return excluder->Excludes(id); })) return;

    auto content = m_packs.GetPackContent(id);
    // Moves belong to the level in which they were bought.
    std::erase_if(content, [](const GameRewardEntry& reward) { return reward.type == RewardType::ReviveMoves; });
    m_rewards.Give(content, {.source = "shop",
                             .placement = placement,
                             .contentId = productId,
                             .levelId = std::to_string(m_userData.Data().userProgress.lastOpenedLevelId),
                             .deferCoins = showRewardAnimations});
}

}
