#include "Game/Services/Trade/WebShop/Orders/AppChargePurchaseReporter.h"

namespace Game::Services::WebShop::inline Orders {

void AppChargePurchaseReporter::ReportCompleted(const std::string& productId, const std::string& transactionId,
                                                const std::string& orderId, const ProductData* offer,
                                                std::vector<Rewards::GameRewardEntry> rewards) {
    // The rewards are already given. If analytics throws an error, the rest of the game must still hear of the
    // purchase.
    Get<Engine::Frame>().Errors().Guard([&] {
        m_analytics.TrackPurchaseCompleted(productId, GrantPlacement, transactionId, orderId,
                                           offer ? offer->currencyCode : "",
                                           offer ? std::optional(offer->price) : std::nullopt);
    });
    m_reporting.Run(m_completion.RaiseAsync(productId, true, std::move(rewards)));
}

void AppChargePurchaseReporter::ReportFailed(ProductData offer) {
    if (const auto* pending = Get<AppChargePendingCheckout>().Pending(); pending && offer.offerId.empty()) {
        const ProductData* known = Get<AppChargeOffersProvider>().FindCachedOffer(pending->offerId);
        offer = known ? *known : ProductData{.offerId = pending->offerId};
    }
    const std::string productId = Get<IAppChargeOfferProductMapper>().TryResolveProductId(offer.offerId);
    m_analytics.TrackPurchaseFailed(productId, GrantPlacement, "appcharge_payment_failed", offer.currencyCode, offer.price);
    if (!productId.empty()) m_reporting.Run(m_completion.RaiseAsync(productId, false, {}));
}

}
