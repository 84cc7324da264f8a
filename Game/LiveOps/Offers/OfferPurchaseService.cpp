#include "Game/LiveOps/Offers/OfferPurchaseService.h"

#include "Game/LiveOps/Offers/Offer.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"
#include "Game/Services/Trade/Purchases/PurchaseFlow.h"

namespace Game::LiveOps::inline Offers {

using Services::Purchases::IIAPPurchasesNotifier;
using Services::Purchases::IPurchaseOrchestrator;
using Services::Purchases::PurchaseFlow;
using Services::Purchases::TrimFullProductId;

OfferPurchaseService::OfferPurchaseService(Engine::Container& services, Offer& offer)
    : FeaturePart(services), m_offer(offer), m_requested(services) {
    m_events.Bind(Get<IIAPPurchasesNotifier>().FiredStoreInitializationComplete,
                  [this](bool isReady) { OnStoreInitialized(isReady); });
    m_events.Bind(Get<IPurchaseOrchestrator>().OnPurchaseCompleted, [this](const std::string& productId, bool isBought) {
        OnPurchaseCompleted(TrimFullProductId(productId), isBought);
    });
    m_events.Bind(offer.Notifier().PurchaseRequested,
                  [this](const std::string& placement) { m_requested.Run(m_offer.OnPurchaseRequested(placement)); });
}

std::string OfferPurchaseService::GetLocalizedPrice() const { return GetLocalizedPrice(m_offer.GetProductId()); }

std::string OfferPurchaseService::GetIsoPrice() const { return GetIsoPrice(m_offer.GetProductId()); }

Task<> OfferPurchaseService::PurchaseItem(std::string placement, std::string forcedProviderId) {
    co_await Get<PurchaseFlow>().BuyAsync(m_offer.GetProductId(), std::move(placement), std::move(forcedProviderId));
}

Task<> OfferPurchaseService::PurchaseProduct(std::string productId, std::string placement) {
    co_await Get<PurchaseFlow>().BuyAsync(std::move(productId), std::move(placement), {}, {.isBeforeSpinner = true});
}

void OfferPurchaseService::OnStoreInitialized(bool isReady) {
    m_offer.Notifier().StoreStatusChanged.Fire(isReady);
    if (isReady && !m_offer.GetProductId().empty()) {
        m_offer.Notifier().PriceLoaded.Fire(GetLocalizedPrice(), GetIsoPrice());
    }
}

void OfferPurchaseService::OnPurchaseCompleted(std::string_view productId, bool isBought) {
    const std::string_view logTag = m_offer.NameForLog();
    if (!isBought) return m_logger.Debug("{0} OnPurchaseCompletedHandler Failed - productId '{1}'", logTag, productId);
    if (!m_offer.HasEndedShow(productId)) {
        return m_logger.Debug("{0} OnPurchaseCompletedHandler NotActive - Can not find Offer Type for productId '{1}'",
                              logTag, productId);
    }
    m_logger.Debug("{0} OnPurchaseCompletedHandler Success - productId '{1}'", logTag, productId);
    PurchaseCompleted.Fire(std::string(productId));
}

}
