#include "Game/LiveOps/Offers/OfferRewardProcessor.h"

#include <stdexcept>

#include "Game/Services/Foundation/Saves/Records/Offers.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::inline Offers {

void OfferRewardProcessor::OnPurchaseStarted(const std::string& productId) {
    const std::string_view id = Services::Purchases::TrimFullProductId(productId);
    if (!Excludes(id)) return;
    auto purchase = Describe(id);
    if (!purchase.rewards.empty()) m_started.Add(std::move(purchase));
}

bool OfferRewardProcessor::GiveReward(const std::string& productId, const std::string& placement,
                                      bool showRewardAnimations) {
    const std::string_view id = Services::Purchases::TrimFullProductId(productId);
    if (!Excludes(id)) return false;
    const auto* started = m_started.Find(id);
    const Saves::StartedPurchase purchase = started ? *started : Describe(id);
    if (purchase.rewards.empty())
        throw std::runtime_error("GiveReward: no valid content for productId '" + std::string(id) + "'");
    Get<Services::Rewards::IRewardService>().Give(
        purchase.rewards, {.source = GetSource(purchase.show),
                           .placement = placement,
                           .contentId = GetContentId(productId, purchase.show),
                           .levelId = std::to_string(Data<Saves::UserProgressData>().lastOpenedLevelId),
                           .deferCoins = showRewardAnimations});
    m_started.Forget(id);
    // The player already has the rewards, so an error here must not make the store deliver the order again.
    Get<Engine::Frame>().Errors().Guard([&] { OnGiven(purchase.show); });
    return true;
}

}
