#pragma once

#include "Game/LiveOps/Offers/OfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/LiveOps/StarterOffer/StarterOfferLifecycleController.h"

namespace Game::LiveOps::StarterOffer {

// Sells the pack that is on offer now.
class StarterOfferPurchaseService : public OfferPurchaseService {
public:
    explicit StarterOfferPurchaseService(Engine::Container& services)
        : OfferPurchaseService(services, services.Get<StarterOfferNotifier>(), LogTag) {}

    std::string GetProductId() const override { return m_rewards.GetCurrentProductId(); }

private:
    bool HasEndedShow(std::string_view productId) const override { return m_rewards.IsStarterPack(productId); }

    const StarterOfferRewardProvider& m_rewards = Get<StarterOfferRewardProvider>();
};

class StarterOfferRewardProcessor : public OfferRewardProcessor {
public:
    explicit StarterOfferRewardProcessor(Engine::Container& services)
        : OfferRewardProcessor(services, StarterOfferItemSource) {}

    bool Excludes(std::string_view productId) const override { return m_rewards.IsStarterPack(productId); }

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return m_rewards.GetPackContent(productId);
    }
    void OnGiven(std::string_view) override {
        Get<StarterOfferLifecycleController>().FinishOfferShow(OfferFinishReason::Purchased);
    }

    const StarterOfferRewardProvider& m_rewards = Get<StarterOfferRewardProvider>();
};

}
