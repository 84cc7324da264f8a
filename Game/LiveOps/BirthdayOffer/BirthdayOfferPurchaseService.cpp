#include "Game/LiveOps/BirthdayOffer/BirthdayOfferPurchaseService.h"

namespace Game::LiveOps::BirthdayOffer {

BirthdayOfferPurchaseService::BirthdayOfferPurchaseService(Engine::Container& services)
    : OfferPurchaseService(services, services.Get<BirthdayOfferNotifier>(), LogTag) {}

std::string BirthdayOfferPurchaseService::GetProductId() const {
    const auto* type = m_rewards.GetActiveOfferType();
    return type ? type->productId : std::string();
}

Task<> BirthdayOfferPurchaseService::PurchaseItem(std::string placement, std::string) {
    const std::string productId = GetProductId();
    if (productId.empty()) {
        m_logger.Debug("{0} OnPurchaseRequestedHandler - no active offer type to purchase", LogTag);
        co_return;
    }
    const std::string editionId = m_rewards.FindEditionIdForProduct(productId);
    Get<BirthdayOfferAnalytics>().TellAction(editionId, productId, placement, editionId);
    co_await PurchaseProduct(productId, std::move(placement));
}

Task<> BirthdayOfferPurchaseService::PurchaseProduct(std::string productId, std::string placement) {
    return Sell(std::move(productId), std::move(placement), {}, {.isBeforeSpinner = true});
}

void BirthdayOfferRewardProcessor::OnGiven(std::string_view show) {
    auto& edition = Get<BirthdayOfferEditionStateProvider>().GetOrCreateEdition(show);
    edition.finishReasonType = static_cast<int32_t>(OfferFinishReason::Purchased);
}

}
