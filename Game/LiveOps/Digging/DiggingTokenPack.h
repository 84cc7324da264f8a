#pragma once

#include "Game/LiveOps/Digging/DiggingService.h"
#include "Game/LiveOps/Offers/OfferRewardProcessor.h"
#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::Digging {

class DiggingTokenPack : public OfferRewardProcessor, public Services::Purchases::IPackContentSearcher {
public:
    static constexpr const char* ProductId = Services::Catalogues::IAPProductsConstants::DiggingTokenPackKey;

    explicit DiggingTokenPack(Engine::Container& services) : OfferRewardProcessor(services, "iap_offer") {}

    bool GiveReward(const std::string& productId, const std::string&, bool showRewardAnimations) override {
        return OfferRewardProcessor::GiveReward(productId, "token_offer", showRewardAnimations);
    }
    bool Excludes(std::string_view productId) const override {
        return productId == Services::Purchases::TrimFullProductId(ProductId);
    }
    bool IsValidFor(std::string_view packId) const override { return Excludes(packId); }
    std::vector<GameRewardEntry> GetPackContent(std::string_view packId,
                                                Services::Purchases::ContentId = {}) const override {
        return GetRewards(packId);
    }

private:
    std::vector<GameRewardEntry> GetRewards(std::string_view) const override {
        const int32_t amount = Get<DiggingService>().TokenOfferAmount();
        if (amount < 1) return {};
        return {{Services::Rewards::RewardType::DiggingTokens, amount}};
    }
};

}
