#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"

namespace Game::LiveOps::EndlessTreasure {

// Gives the rewards of a bought step.
class EndlessTreasureRewardProcessor : public OfferRewardProcessor {
public:
    explicit EndlessTreasureRewardProcessor(Engine::Container& services)
        : OfferRewardProcessor(services, "endless_treasure_stage") {}

    // Whether this class gives the rewards of the product, instead of the shop. A late order can be for a product of an
    // earlier chain. This class then gives the rewards only if the shop does not know the contents of the product.
    bool Excludes(std::string_view productId) const override {
        return m_chain.FindPaidAward(productId) ||
               (m_chain.FindPaidAwardOfAnyEvent(productId) &&
                Get<Services::Purchases::IPackContentProvider>().GetPackContent(productId, "").empty());
    }
    bool GiveReward(const std::string& productId, const std::string& placement, bool showRewardAnimations) override;

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view productId) const override {
        return m_chain.GetEffectiveStepRewards(*m_chain.FindPaidAwardOfAnyEvent(productId));
    }
    std::string GetShow(std::string_view productId) const override {
        return Get<EndlessTreasureService>().BuildItemContentId(m_chain.FindPaidAwardOfAnyEvent(productId));
    }
    std::string GetContentId(const std::string&, const std::string& show) const override { return show; }

    EndlessTreasureRewardProvider& m_chain = Get();
};

}
