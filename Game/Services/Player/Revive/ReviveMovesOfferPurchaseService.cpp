#include "Game/Services/Player/Revive/ReviveMovesOfferPurchaseService.h"

namespace Game::Services::Revive {

ReviveMovesOfferPurchaseService::ReviveMovesOfferPurchaseService(Engine::Container& services)
    : ServiceUser(services),
      m_storeReady(Get<Purchases::IIAPPurchasesNotifier>().FiredStoreInitializationComplete.Subscribe([this](bool isReady) {
          m_notifier.StoreStatusChanged.Fire(isReady);
          if (isReady) m_notifier.PriceLoaded.Fire(GetLocalizedPrice(), GetIsoPrice());
      })),
      m_purchased(Get<Purchases::IPurchaseOrchestrator>().OnPurchaseCompleted.Subscribe(
          [this](const std::string& productId, bool isBought) {
              if (isBought && productId == GetProductId()) PurchaseSucceeded.Fire();
          })) {}

void ReviveMovesOfferPurchaseService::PurchaseItem(std::string placement) {
    Get<Purchases::PurchaseFlow>().Start(GetProductId(), std::move(placement));
}

}
