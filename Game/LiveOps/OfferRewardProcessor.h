#pragma once

#include "Game/LiveOps/FeaturePart.h"
#include "Game/Services/Rewards/IRewardService.h"
#include "Game/Shop/ShopRewardProcessor.h"

namespace Game::LiveOps {

using Services::Rewards::GameRewardEntry;

// Gives what is in the products of an offer, whenever the store says that one was paid for: at once, or days later when
// something else is on offer. Register it as IPurchaseRewardProcessor and as IShopProductExcluder, so that the shop leaves them
// to it.
class OfferRewardProcessor : public Shop::IPurchaseRewardProcessor,
                             public Shop::IShopProductExcluder,
                             protected FeaturePart {
public:
    // `source` is who gives them, for analytics, unless that depends on the product.
    OfferRewardProcessor(Engine::Container& services, std::string_view source) : FeaturePart(services), m_source(source) {}

    // Throws if there is nothing to give, so that the store asks again.
    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

    // Whether that product, by its short name, is one of this offer.
    bool Excludes(std::string_view productId) const override = 0;

protected:
    // Who gives them, for analytics.
    virtual std::string GetSource(std::string_view) const { return m_source; }
    // What is in one of them.
    virtual std::vector<GameRewardEntry> GetRewards(std::string_view productId) const = 0;
    // Notes in the save that it was bought. This is one change with the rewards: nothing may wait here.
    virtual void OnGiven(std::string_view) {}

private:
    const std::string m_source;
};

}
