#pragma once

#include "Game/LiveOps/Offers/StartedPurchases.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Shop/ShopRewardProcessor.h"

namespace Game::LiveOps::inline Offers {

using Services::Rewards::GameRewardEntry;

// Gives the rewards of an offer's products when the store reports a payment. That may be weeks later, when the offer has other
// contents: the player gets what they saw when they began to pay. Register it as IPurchaseRewardProcessor, and as
// IShopProductExcluder, so that the shop does not give the same products.
class OfferRewardProcessor : public Shop::IPurchaseRewardProcessor,
                             public Shop::IShopProductExcluder,
                             protected FeaturePart {
public:
    // `source` names the offer in analytics.
    OfferRewardProcessor(Engine::Container& services, std::string_view source) : FeaturePart(services), m_source(source) {}

    void OnPurchaseStarted(const std::string& productId) override;
    // Throws if there is nothing to give. The store then delivers the order again later.
    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

    // Whether this offer sells the product. `productId` is a short id.
    bool Excludes(std::string_view productId) const override = 0;

protected:
    // For analytics, if the source depends on the show.
    virtual std::string GetSource(std::string_view /*show*/) const { return m_source; }
    // For analytics. The id of the product by default.
    virtual std::string GetContentId(const std::string& productId, const std::string& /*show*/) const { return productId; }
    // The present content of a product. It must not be empty only because no content fits the player: they have paid.
    virtual std::vector<GameRewardEntry> GetRewards(std::string_view productId) const = 0;
    // Identifies the show that sells the product now. Empty if a purchase ends the whole offer.
    virtual std::string GetShow(std::string_view) const { return {}; }
    // Notes the purchase in the save. `show` is from GetShow, at the time of the payment; a later show goes on. Saved together with
    // the rewards, so it must not wait.
    virtual void OnGiven(std::string_view /*show*/) {}

private:
    Saves::StartedPurchase Describe(std::string_view productId) const {
        return {std::string(productId), GetShow(productId), GetRewards(productId)};
    }

    StartedPurchases& m_started = Get();
    const std::string m_source;
};

}
