#pragma once

#include "Game/LiveOps/Offers/StartedPurchases.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Shop/ShopRewardProcessor.h"

namespace Game::LiveOps::inline Offers {

using Services::Rewards::GameRewardEntry;

// Gives what is in the products of an offer, whenever the store says that one was paid for: at once, or weeks later when
// something else is on offer. The player gets what they saw when they began to pay. Register it as IPurchaseRewardProcessor and
// as IShopProductExcluder, so that the shop leaves the products to it.
class OfferRewardProcessor : public Shop::IPurchaseRewardProcessor,
                             public Shop::IShopProductExcluder,
                             protected FeaturePart {
public:
    // `source` is who gives them, for analytics, unless that depends on the product.
    OfferRewardProcessor(Engine::Container& services, std::string_view source) : FeaturePart(services), m_source(source) {}

    void OnPurchaseStarted(const std::string& productId) override;
    // Throws if there is nothing to give, so that the store asks again.
    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

    // Whether that product, by its short name, is one of this offer.
    bool Excludes(std::string_view productId) const override = 0;

protected:
    // Who gives them, for analytics.
    virtual std::string GetSource(std::string_view /*show*/) const { return m_source; }
    // The same for the product.
    virtual std::string GetContentId(const std::string& productId, const std::string& /*show*/) const { return productId; }
    // What is in one of them now. Somebody may have paid for it already: if no content fits them, it is another one.
    virtual std::vector<GameRewardEntry> GetRewards(std::string_view productId) const = 0;
    // By which the offer knows its show that sells the product now. Nothing if a purchase ends more than a show.
    virtual std::string GetShow(std::string_view) const { return {}; }
    // Notes in the save that a product of that show was bought. Another show may run now, and goes on. This is one change with
    // the rewards: nothing may wait here.
    virtual void OnGiven(std::string_view /*show*/) {}

private:
    Saves::StartedPurchase Describe(std::string_view productId) const {
        return {std::string(productId), GetShow(productId), GetRewards(productId)};
    }

    StartedPurchases& m_started = Get();
    const std::string m_source;
};

}
