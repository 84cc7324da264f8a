#pragma once

#include "Engine/Events/EventBinder.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/IAdsService.h"
#include "Game/Services/Trade/Purchases/Contents/IPurchaseRewardProcessor.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/IPurchaseOrchestrator.h"
#include "Game/Services/Trade/ShopAnalytics/ShopAnalyticsService.h"

namespace Game::Services::Purchases {

// Gives the rewards of purchases in the platform's store, and keeps ads removed for players who have paid for that.
class PurchaseOrchestrator : public IPurchaseOrchestrator, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void Initialize() override;
    Engine::Task<> SyncNoAdsState() override;
    // Always buys in the platform's store.
    Engine::Task<bool> PurchaseItem(std::string productId, std::string placement, std::string = {}) override;
    Engine::Task<> Restore() override;

private:
    static constexpr double SyncTimeOut = 10;  // seconds

    void OnStoreItemOpened(const OpenedStoreItem& item);
    void OnPurchaseFail(const StoreProduct* product, const std::string& message);
    void AddItems(const OpenedStoreItem& item);
    void AddRestoredItems(const OpenedStoreItem& item);
    void TrackPurchase(const OpenedStoreItem& item);
    void ApplyAdsState();
    Engine::Task<> SyncWithStore();

    IAPPurchaseService& m_store = Get();
    IIAPPurchasesNotifier& m_notifier = Get();
    CompositePurchaseRewardProcessor& m_rewards = Get();
    Saves::UserDataService& m_userData = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::Frame& m_frame = Get();

    std::string m_placement;
    bool m_isBuying = false;
    Engine::EventBinder m_events;
    Engine::TaskScope m_work{m_frame.Errors()};
    Engine::TaskScope m_sync{m_frame.Errors()};
};

}
