#pragma once

#include "Game/LiveOps/BirthdayOffer/BirthdayOfferContents.h"
#include "Game/LiveOps/BirthdayOffer/BirthdayOfferLifecycleController.h"
#include "Game/LiveOps/Offers/OfferPurchaseService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"

// How the offer is sold, and how the player gets what they have paid for.
namespace Game::LiveOps::BirthdayOffer {

class BirthdayOfferPurchaseService : public OfferPurchaseService {
public:
    explicit BirthdayOfferPurchaseService(Engine::Container& services);

    // For the box below a lost level, which tells nobody what is pressed there.
    Task<> PurchaseItem(std::string placement, std::string forcedProviderId = {}) override;
    Task<> PurchaseProduct(std::string productId, std::string placement);

    std::string GetProductId() const override;

protected:
    bool HasEndedShow(std::string_view productId) const override {
        return m_rewards.FindActiveOfferType(productId) &&
               Get<BirthdayOfferAvailabilityProvider>().IsPurchased(m_rewards.FindEditionIdForProduct(productId));
    }

private:
    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
};

// An edition counts as bought from the moment at which the player gets what is in it.
class BirthdayOfferRewardProcessor : public OfferRewardProcessor {
public:
    explicit BirthdayOfferRewardProcessor(Engine::Container& services) : OfferRewardProcessor(services, {}) {}

    bool Excludes(std::string_view productId) const override { return m_rewards.FindActiveOfferType(productId) != nullptr; }

protected:
    std::string GetSource(std::string_view show) const override { return std::string(show); }
    // The edition: once bought, it does not come back.
    std::string GetShow(std::string_view productId) const override { return m_rewards.FindEditionIdForProduct(productId); }
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return m_rewards.GetPackContent(productId);
    }
    void OnGiven(std::string_view show) override;

private:
    const BirthdayOfferRewardProvider& m_rewards = Get<BirthdayOfferRewardProvider>();
};

}
