#include "Game/LiveOps/OfferRewardProcessor.h"

#include <stdexcept>

#include "Game/Services/Purchases/ProductIds.h"

namespace Game::LiveOps {

bool OfferRewardProcessor::GiveReward(const std::string& productId, const std::string& placement,
                                      bool showRewardAnimations) {
    const std::string_view id = Services::Purchases::TrimFullProductId(productId);
    if (!Excludes(id)) return false;
    const auto rewards = GetRewards(id);
    if (rewards.empty()) throw std::runtime_error("GiveReward: no valid content for productId '" + std::string(id) + "'");
    Get<Services::Rewards::IRewardService>().Give(rewards, {.source = GetSource(id),
                                                            .placement = placement,
                                                            .contentId = productId,
                                                            .levelId = std::to_string(Data().userProgress.lastOpenedLevelId),
                                                            .deferCoins = showRewardAnimations});
    // The player has them, whatever becomes of the offer.
    Get<Engine::Frame>().Errors().Guard([&] { OnGiven(id); });
    return true;
}

}
