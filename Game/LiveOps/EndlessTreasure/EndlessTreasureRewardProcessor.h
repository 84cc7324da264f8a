#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"

namespace Game::LiveOps::EndlessTreasure {

// Gives the rewards of a bought step, once for each order. If the step is the current one, also advances the chain. The
// order may be from an earlier period or from another device.
class EndlessTreasureRewardProcessor : public OfferRewardProcessor {
public:
    explicit EndlessTreasureRewardProcessor(Engine::Container& services)
        : OfferRewardProcessor(services, "endless_treasure_stage") {}

    // Whether this class gives the rewards of the product, instead of the shop. The product may belong to another
    // chain, because an order from an earlier period can arrive late. If the shop knows the contents of such a
    // product, the shop gives them.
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
