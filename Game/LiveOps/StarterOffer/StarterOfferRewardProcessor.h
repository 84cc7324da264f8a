#pragma once

#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/LiveOps/StarterOffer/StarterOfferLifecycleController.h"

namespace Game::LiveOps::StarterOffer {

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
