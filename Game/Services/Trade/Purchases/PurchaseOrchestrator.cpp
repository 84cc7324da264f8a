#include "Game/Services/Trade/Purchases/PurchaseOrchestrator.h"

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Content/Catalogues/Products.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/InternetReachability/InternetReachabilityPollingService.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Saves/SaveAfterPurchase.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Contents/IRewardsCompleteFlow.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Purchases {

using Engine::Task;
namespace Constants = Catalogues::IAPProductsConstants;

static bool IsNoAds(const std::string& productId) {
    return productId == Constants::NoAdsPackKey || productId == Constants::NoAdsKey;
}

void PurchaseOrchestrator::Initialize() {
    m_events.Bind(m_notifier.FiredStoreItemOpened, [this](const OpenedStoreItem& item) { OnStoreItemOpened(item); });
    m_events.Bind(m_notifier.FiredPurchaseFail,
                  [this](const StoreProduct* product, const std::string& message) { OnPurchaseFail(product, message); });
    m_events.Bind(m_notifier.FiredTransactionRestored, [this](bool isSuccess, RestoreResult) {
        Get<ShopAnalytics::IShopAnalyticsService>().TrackRestore(isSuccess);
    });
    m_events.Bind(Get<InternetReachability::InternetReachabilityPollingService>().WentOnline, [this] {
        m_logger.Information(
            "IAP | PurchaseOrchestrator | Network restored - refreshing purchases to confirm leftover pending orders");
        m_store.RefreshPurchases();
    });
    m_notifier.PostPurchaseFlushAsync = [this] {
        return Saves::SaveAfterPurchase(m_userData, m_frame, [this](const std::string& error) {
            m_logger.Error("IAP | PurchaseOrchestrator | PostPurchaseFlushAsync failed: {0}", error);
        });
    };
    const auto& shop = m_userData.Data<Saves::ShopData>();
    m_logger.Information(
        "IAP | PurchaseOrchestrator | StartupShopData | adsRemoved={0} restoredNoAds='{1}' purchasedMade={2}",
        shop.adsRemoved, shop.restoredNoAds.value_or(""), shop.purchasedMade);
}

Task<bool> PurchaseOrchestrator::PurchaseItem(std::string productId, std::string placement, std::string) {
    // The store sells one product at a time. A second purchase must not overwrite the placement of the first.
    if (m_isBuying) {
        m_logger.Debug("IAP | PurchaseOrchestrator | Please wait, purchase in progress");
        co_return false;
    }
    m_isBuying = true;
    const Engine::DisposableAction over([this] { m_isBuying = false; });
    m_placement = std::move(placement);
    try {
        co_return co_await m_store.PurchaseItem(std::move(productId));
    } catch (const std::exception& error) {
        m_logger.Error("IAP | PurchaseOrchestrator | PurchaseItem failed, msg: {0}", error.what());
        throw;
    }
}

Task<> PurchaseOrchestrator::Restore() { return m_store.Restore(); }

void PurchaseOrchestrator::OnStoreItemOpened(const OpenedStoreItem& item) {
    if (item.alreadyGranted) {
        TrackPurchase(item);
    } else if (item.isRestoreProcess) {
        AddRestoredItems(item);
    } else {
        AddItems(item);
    }
    // The rewards are already given, so an error of a subscriber must not undo the purchase.
    if (!item.alreadyGranted || item.isAwaited) {
        m_frame.Errors().Guard([&] { OnPurchaseCompleted.Fire(std::string(TrimFullProductId(item.product.id)), true); });
    }
}

void PurchaseOrchestrator::AddItems(const OpenedStoreItem& item) {
    const std::string& id = item.product.id;
    auto& shop = m_userData.Data<Saves::ShopData>();
    // An ad removal product gives no rewards if the player already has it. There are two such products with different
    // rewards, so the player can still get the rewards of the other one.
    const bool isSkipped = IsNoAds(id) && shop.restoredNoAds == id;
    // Read before the rewards are given, because an offer may have other contents afterwards.
    auto rewards = Get<IPackContentProvider>().GetPackContent(TrimFullProductId(id));
    if (isSkipped) {
        m_logger.Warning("IAP | AddItems | SKIP {0} (NoAds variant already rewarded; RestoredNoAds matches)", id);
    } else {
        if (IsNoAds(id)) {
            m_logger.Information("IAP | AddItems | GRANT {0} (NoAds variant; RestoredNoAds was='{1}', AdsRemoved={2})", id,
                                 shop.restoredNoAds.value_or(""), shop.adsRemoved);
        }
        m_rewards.GiveReward(id, m_placement, item.showRewardAnimations);
        if (IsNoAds(id)) shop.restoredNoAds = id;
    }
    shop.purchasedMade = true;
    shop.lastTimePurchased = Engine::ToLocal(m_frame.Clock().UtcNow());
    m_userData.SavePlayerData();

    m_frame.Errors().Guard([&] {
        if (!isSkipped) Get<ShopAnalytics::IShopAnalyticsService>().TrackFbPurchase(item.product, item.transactionId);
    });
    TrackPurchase(item);
    if (item.showRewardAnimations && !isSkipped) {
        m_frame.Errors().Guard([&] {
            if (auto* screen = Services().Try<IRewardsCompleteFlow>()) m_work.Run(screen->ShowAsync(id, std::move(rewards)));
        });
    }
}

void PurchaseOrchestrator::AddRestoredItems(const OpenedStoreItem& item) {
    if (m_isBuying) throw std::runtime_error("cannot restore a product during a purchase");
    auto& shop = m_userData.Data<Saves::ShopData>();
    shop.purchasedMade = true;
    if (!shop.restoredNoAds.value_or("").empty()) return;
    if (IsNoAds(item.product.id)) {
        shop.adsRemoved = true;
        shop.restoredNoAds = item.product.id;
        ApplyAdsState();
    }
    m_userData.SavePlayerData();
    TrackPurchase(item);
}

void PurchaseOrchestrator::TrackPurchase(const OpenedStoreItem& item) {
    m_frame.Errors().Guard([&] {
        auto& analytics = Get<ShopAnalytics::IShopAnalyticsService>();
        analytics.TrackAfPurchase(item.product, item.transactionId);
        analytics.TrackIapPurchased(item.product, m_placement, item.transactionId);
    });
}

void PurchaseOrchestrator::OnPurchaseFail(const StoreProduct* product, const std::string& message) {
    if (message == "DuplicateTransaction") {
        m_logger.Information(
            "IAP | PurchaseOrchestrator | DuplicateTransaction for {0} - recovery in progress, suppressing fail report",
            product ? product->id : "");
        return;
    }
    if (!product) return;
    m_frame.Errors().Guard(
        [&] { Get<ShopAnalytics::IShopAnalyticsService>().TrackIapPurchasedFailed(*product, m_placement, message); });
    m_frame.Errors().Guard([&] { OnPurchaseCompleted.Fire(std::string(TrimFullProductId(product->id)), false); });
}

Task<> PurchaseOrchestrator::SyncNoAdsState() {
    m_sync.EndAll();
    m_sync.Run(SyncWithStore());
    co_return;
}

Task<> PurchaseOrchestrator::SyncWithStore() {
    ApplyAdsState();
    const double latest = m_frame.Time() + SyncTimeOut;
    co_await m_frame.Until([&] { return m_store.ArePurchasesFetched() || m_frame.Time() >= latest; });
    if (!m_store.ArePurchasesFetched() || !Get<InternetReachability::IInternetReachabilityProvider>().IsReachable())
        co_return;
    auto& shop = m_userData.Data<Saves::ShopData>();
    if (!shop.adsRemoved &&
        (m_store.IsItemPurchased(Constants::NoAdsPackKey) || m_store.IsItemPurchased(Constants::NoAdsKey))) {
        m_logger.Information("IAP | Apply No Ads State");
        shop.adsRemoved = shop.purchasedMade = true;
        m_userData.SavePlayerData();
    }
    ApplyAdsState();
}

void PurchaseOrchestrator::ApplyAdsState() {
    auto& ads = Get<Ads::IAdsService>();
    const bool isForLevelsOnly = Get<Configuration::AdsConfigs>().inGameBannerEnabled;
    if (m_userData.Data<Saves::ShopData>().adsRemoved || isForLevelsOnly) {
        ads.HideBanner();
    } else {
        ads.ShowBanner();
    }
}

}
