#pragma once

#include "Game/LiveOps/Offers/StartedPurchases.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Shop/ShopRewardProcessor.h"

namespace Game::LiveOps::inline Offers {

using Services::Rewards::GameRewardEntry;

// Gives the rewards of an offer's products when the store reports a payment. The player gets the rewards that were
// shown when the purchase began, even if the payment arrives weeks later and the offer has other contents by then.
// Register the derived class as IPurchaseRewardProcessor, and as IShopProductExcluder, so that the shop does not give
// the same rewards.
class OfferRewardProcessor : public Shop::IPurchaseRewardProcessor,
                             public Shop::IShopProductExcluder,
                             protected FeaturePart {
public:
    OfferRewardProcessor(Engine::Container& services, std::string_view source) : FeaturePart(services), m_source(source) {}

    void OnPurchaseStarted(const std::string& productId) override;
    // Throws if there is nothing to give. The store then delivers the order again later.
    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

    // Whether this offer sells the product. `productId` has no prefix for the store.
    bool Excludes(std::string_view productId) const override = 0;

protected:
    // The source for analytics.
    virtual std::string GetSource(std::string_view /*show*/) const { return m_source; }
    // The content id for analytics.
    virtual std::string GetContentId(const std::string& productId, const std::string& /*show*/) const { return productId; }
    // The current rewards of a product. If none of its contents fits the player, return the rewards of the first one,
    // because the player may already have paid.
    virtual std::vector<GameRewardEntry> GetRewards(std::string_view productId) const = 0;
    // The id of the show that sells the product now, or an empty text. It is stored with the purchase. Later,
    // GetSource, GetContentId and OnGiven get it as `show`.
    virtual std::string GetShow(std::string_view) const { return {}; }
    // Override this to mark the show as bought in the save. `show` is the result of GetShow when the purchase began.
    // Another show may have begun since then. Change the save before this function returns, so that the mark is saved
    // together with the rewards.
    virtual void OnGiven(std::string_view /*show*/) {}

private:
    Saves::StartedPurchase Describe(std::string_view productId) const {
        return {std::string(productId), GetShow(productId), GetRewards(productId)};
    }

    StartedPurchases& m_started = Get();
    const std::string m_source;
};

}
