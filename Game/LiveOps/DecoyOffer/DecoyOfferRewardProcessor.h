#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::DecoyOffer {

class DecoyOfferRewardProcessor : public OfferRewardProcessor {
public:
    explicit DecoyOfferRewardProcessor(Engine::Container& services) : OfferRewardProcessor(services, "decoy_offer") {}

    bool Excludes(std::string_view productId) const override { return m_rewards.IsValidFor(productId); }

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return m_rewards.GetPaidRewards(productId);
    }
    std::string GetShow(std::string_view productId) const override {
        return m_rewards.HasActiveOfferProduct(productId) ? std::to_string(Saved().showTimesCount) : "";
    }
    void OnGiven(std::string_view show) override {
        if (show != std::to_string(Saved().showTimesCount)) return;
        Saved().finishReasonType = static_cast<int32_t>(OfferFinishReason::Purchased);
    }
    Saves::DecoyOfferData& Saved() const { return Data<Saves::DecoyOfferData>(); }

    const DecoyOfferRewardProvider& m_rewards = Get<DecoyOfferRewardProvider>();
};

}
