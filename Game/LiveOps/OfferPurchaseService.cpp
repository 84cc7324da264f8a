#include "Game/LiveOps/OfferPurchaseService.h"

#include "Game/Services/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Purchases/ProductIds.h"

namespace Game::LiveOps {

OfferPurchaseService::OfferPurchaseService(Engine::Container& services, GameplayOfferNotifier& notifier)
    : FeaturePart(services), m_notifier(notifier), m_requested(Get<Engine::Frame>().Errors()) {
    m_events.Bind(Get<Services::Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete, [this](bool isReady) {
        StoreStatusChanged.Fire(isReady);
        m_notifier.StoreStatusChanged.Fire(isReady);
        if (isReady && !GetProductId().empty()) m_notifier.PriceLoaded.Fire(GetLocalizedPrice(), GetIsoPrice());
    });
    m_events.Bind(Get<Services::Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted,
                  [this](const std::string& productId, bool isBought) {
                      const std::string id(Services::Purchases::TrimFullProductId(productId));
                      if (isBought && HasEndedShow(id)) PurchaseCompleted.Fire(id);
                  });
    m_events.Bind(m_notifier.PurchaseRequested,
                  [this](const std::string& placement) { m_requested.Run(PurchaseItem(placement)); });
}

Task<> OfferPurchaseService::Sell(std::string productId, std::string placement, std::string forcedProviderId,
                                  ConnectionCheck check) {
    co_await Get<Services::Purchases::PurchaseFlow>().BuyAsync(std::move(productId), std::move(placement),
                                                               std::move(forcedProviderId), check);
}

}
