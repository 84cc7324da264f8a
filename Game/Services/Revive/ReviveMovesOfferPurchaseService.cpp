#include "Game/Services/Revive/ReviveMovesOfferPurchaseService.h"

namespace Game::Services::Revive {

using Engine::Task;

ReviveMovesOfferPurchaseService::ReviveMovesOfferPurchaseService(Engine::Container& services)
    : ServiceUser(services), m_storeReady(m_store.FiredStoreInitializationComplete.Subscribe([this](bool isReady) {
          m_notifier.StoreStatusChanged.Fire(isReady);
          if (isReady) m_notifier.PriceLoaded.Fire(GetLocalizedPrice(), GetIsoPrice());
      })),
      m_purchased(m_purchases.OnPurchaseCompleted.Subscribe([this](const std::string& productId, bool isBought) {
          if (isBought && productId == GetProductId()) PurchaseSucceeded.Fire();
      })),
      m_buying(Get<Engine::Frame>().Errors()) {}

void ReviveMovesOfferPurchaseService::PurchaseItem(std::string placement) {
    Get<Analytics::Store::IShopAnalyticsService>().TrackPurchaseIntent(GetProductId(), placement);
    m_buying.Run(TryProcessProductAsync(GetProductId(), std::move(placement)));
}

// Behind a popup that goes whatever comes of it.
Task<> ReviveMovesOfferPurchaseService::TryProcessProductAsync(std::string productId, std::string placement) {
    co_await m_spinner.ShowAsync();
    auto buying = Buy(std::move(productId), std::move(placement));
    co_await buying.Settled();
    co_await m_spinner.CloseAsync();
    if (buying.Error()) std::rethrow_exception(buying.Error());
}

Task<> ReviveMovesOfferPurchaseService::Buy(std::string productId, std::string placement) {
    if (!co_await m_onlineActions.TryRunOnlineAndServerActionAsync({}, placement)) co_return;
    m_analytics.SendLoadingScreenShowEvent(Analytics::LoadingScreenPlacementKeys::Purchase);
    co_await m_purchases.PurchaseItem(std::move(productId), std::move(placement));
}

}
