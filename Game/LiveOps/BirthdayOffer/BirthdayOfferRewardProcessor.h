#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"

namespace Game::LiveOps::BirthdayOffer {

class BirthdayOfferRewardProcessor : public OfferRewardProcessor {
public:
    explicit BirthdayOfferRewardProcessor(Engine::Container& services) : OfferRewardProcessor(services, {}) {}

    bool Excludes(std::string_view productId) const override { return m_rewards.IsValidFor(productId); }

protected:
    std::string GetSource(std::string_view show) const override { return std::string(show); }
    std::string GetShow(std::string_view productId) const override { return m_rewards.FindEditionIdForProduct(productId); }
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return m_rewards.GetPackContent(productId);
    }
    void OnGiven(std::string_view show) override {
        auto& edition = Get<BirthdayOfferEditionStateProvider>().GetOrCreateEdition(show);
        edition.finishReasonType = static_cast<int32_t>(OfferFinishReason::Purchased);
    }

private:
    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
};

}
