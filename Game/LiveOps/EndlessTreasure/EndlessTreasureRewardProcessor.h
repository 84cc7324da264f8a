#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasureService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"

namespace Game::LiveOps::EndlessTreasure {

// Gives what is in a bought step, once for each order, and moves the chain on if it waits for that. An order that comes in a later
// period, or is unknown to this phone, is given all the same.
class EndlessTreasureRewardProcessor : public OfferRewardProcessor {
public:
    explicit EndlessTreasureRewardProcessor(Engine::Container& services)
        : OfferRewardProcessor(services, "endless_treasure_stage") {}

    // What only an earlier chain has sold belongs to the shop if that sells it, too.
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
