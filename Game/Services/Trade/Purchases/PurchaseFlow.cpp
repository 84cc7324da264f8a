#include "Game/Services/Trade/Purchases/PurchaseFlow.h"

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Interface/Windows/WindowsNames.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"
#include "Modules/Logging/ILogger.h"
#include "Modules/Windows/IWindowsVariantResolver.h"
#include "Modules/Windows/StateWindows.h"

namespace Game::Services::Purchases {

using Engine::Task;

Task<bool> PurchaseFlow::BuyAsync(std::string productId, std::string placement, std::string provider,
                                  ConnectionCheck check) {
    return m_buying.Join(Buy(std::move(productId), std::move(placement), std::move(provider), check));
}

void PurchaseFlow::Start(std::string productId, std::string placement, std::string provider, ConnectionCheck check) {
    const auto wait = [](Task<bool> buying) -> Task<> { co_await std::move(buying); };
    m_buying.Run(wait(Buy(std::move(productId), std::move(placement), std::move(provider), check)));
}

Task<bool> PurchaseFlow::Buy(std::string productId, std::string placement, std::string provider, ConnectionCheck check) {
    using namespace ShopAnalytics;
    auto& shopAnalytics = Get<IShopAnalyticsService>();
    if (provider.empty()) {
        shopAnalytics.TrackPurchaseIntent(productId, placement);
    } else {
        shopAnalytics.TrackIapClick(productId, placement,
                                    provider == NativeProviderId ? PaymentProcessorIds::Native : provider);
    }
    if (check.placement.empty()) check.placement = placement;
    if (check.isBeforeSpinner && !co_await IsOnline(productId, placement, provider, check)) co_return false;

    for (auto* processor : Services().All<IPurchaseRewardProcessor>()) processor->OnPurchaseStarted(productId);
    co_await m_spinner.ShowAsync();
    auto buying = BuyBehindSpinner(std::move(productId), std::move(placement), std::move(provider), check);
    co_await buying.Settled();
    co_await m_spinner.CloseAsync();
    co_return buying.Take();
}

Task<bool> PurchaseFlow::BuyBehindSpinner(std::string productId, std::string placement, std::string provider,
                                          ConnectionCheck check) {
    if (!check.isBeforeSpinner && !co_await IsOnline(productId, placement, provider, check)) co_return false;
    if (!co_await TrySaveAsync()) co_return false;
    m_analytics.SendLoadingScreenShowEvent(Analytics::LoadingScreenPlacementKeys::Purchase);
    co_return co_await m_orchestrator.PurchaseItem(std::move(productId), std::move(placement), std::move(provider));
}

Task<bool> PurchaseFlow::TrySaveAsync() {
    try {
        co_await Get<Saves::UserDataService>().SavePlayerDataAsync();
        co_return true;
    } catch (const std::exception& error) {
        Get<Velmora::Logging::IGlobalLogger>().Error(error, "IAP | PurchaseFlow | Not sold: the save could not be written");
    }
    co_await Get<Velmora::Windows::StateWindows>().ShowAsync(
        Get<Velmora::Windows::IWindowsVariantResolver>().Resolve(Windows::GameWindowsNames::SomethingWentWrongPopup));
    co_return false;
}

// If there is no connection, tells the player and returns false.
Task<bool> PurchaseFlow::IsOnline(std::string productId, std::string placement, std::string provider,
                                  ConnectionCheck check) {
    const auto buy = [=, this] { Start(productId, placement, provider, check); };
    return m_onlineActions.IsOnlineAsync(check.retry ? check.retry : buy, check.placement);
}

}
