#include "Game/LiveOps/Offers/OfferPurchaseService.h"

#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::LiveOps::inline Offers {

OfferPurchaseService::OfferPurchaseService(Engine::Container& services, GameplayOfferNotifier& notifier,
                                           std::string_view logTag)
    : FeaturePart(services), m_notifier(notifier), m_logTag(logTag), m_requested(Services()) {
    m_events.Bind(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool isReady) {
        StoreStatusChanged.Fire(isReady);
        m_notifier.StoreStatusChanged.Fire(isReady);
        if (isReady && !GetProductId().empty()) m_notifier.PriceLoaded.Fire(GetLocalizedPrice(), GetIsoPrice());
    });
    m_events.Bind(Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted,
                  [this](const std::string& productId, bool isBought) {
                      OnPurchaseCompleted(Services::Purchases::TrimFullProductId(productId), isBought);
                  });
    m_events.Bind(m_notifier.PurchaseRequested,
                  [this](const std::string& placement) { m_requested.Run(PurchaseItem(placement)); });
}

void OfferPurchaseService::OnPurchaseCompleted(std::string_view productId, bool isBought) {
    if (!isBought) return m_logger.Debug("{0} OnPurchaseCompletedHandler Failed - productId '{1}'", m_logTag, productId);
    if (!HasEndedShow(productId)) {
        return m_logger.Debug("{0} OnPurchaseCompletedHandler NotActive - Can not find Offer Type for productId '{1}'",
                              m_logTag, productId);
    }
    m_logger.Debug("{0} OnPurchaseCompletedHandler Success - productId '{1}'", m_logTag, productId);
    PurchaseCompleted.Fire(std::string(productId));
}

Task<> OfferPurchaseService::Sell(std::string productId, std::string placement, std::string forcedProviderId,
                                  ConnectionCheck check) {
    co_await Get<Services::Purchases::PurchaseFlow>().BuyAsync(std::move(productId), std::move(placement),
                                                               std::move(forcedProviderId), check);
}

}
