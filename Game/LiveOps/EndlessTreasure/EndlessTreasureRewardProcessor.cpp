#include "Game/LiveOps/EndlessTreasure/EndlessTreasureRewardProcessor.h"

#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::EndlessTreasure {

bool EndlessTreasureRewardProcessor::GiveReward(const std::string& productId, const std::string& placement,
                                                bool showRewardAnimations) {
    if (!OfferRewardProcessor::GiveReward(productId, placement, showRewardAnimations)) return false;
    // The rewards are already given, so errors of the service are only reported.
    Get<Engine::Frame>().Errors().Guard(
        [&] { Get<EndlessTreasureService>().OnProductGiven(Services::Purchases::TrimFullProductId(productId)); });
    return true;
}

}
