#pragma once

#include "Game/LiveOps/DecoyOffer/DecoyOfferLifecycleController.h"
#include "Game/LiveOps/Offers/OfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::DecoyOffer {

// Sells one pack or another.
class DecoyOfferPurchaseService : public OfferPurchaseService {
public:
    explicit DecoyOfferPurchaseService(Engine::Container& services)
        : OfferPurchaseService(services, services.Get<DecoyOfferNotifier>(), LogTag) {}

    Task<> PurchaseProduct(std::string productId, std::string placement) {
        return Sell(std::move(productId), std::move(placement), {}, {.isBeforeSpinner = true});
    }

protected:
    bool HasEndedShow(std::string_view productId) const override {
        return m_rewards.HasActiveOfferProduct(productId) &&
               Data<Saves::DecoyOfferData>().finishReasonType == static_cast<int32_t>(OfferFinishReason::Purchased);
    }

private:
    const DecoyOfferRewardProvider& m_rewards = Get<DecoyOfferRewardProvider>();
};

// Gives what is in them.
class DecoyOfferRewardProcessor : public OfferRewardProcessor {
public:
    explicit DecoyOfferRewardProcessor(Engine::Container& services) : OfferRewardProcessor(services, "decoy_offer") {}

    bool Excludes(std::string_view productId) const override { return m_rewards.FindActiveOfferType(productId); }

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override;
    // They are counted.
    std::string GetShow(std::string_view productId) const override {
        return m_rewards.HasActiveOfferProduct(productId) ? std::to_string(Data<Saves::DecoyOfferData>().showTimesCount)
                                                          : "";
    }
    void OnGiven(std::string_view show) override;

    const DecoyOfferRewardProvider& m_rewards = Get<DecoyOfferRewardProvider>();
};

}
