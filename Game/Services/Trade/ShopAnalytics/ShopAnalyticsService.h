#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Trade/Purchases/Orders/IAPPurchaseService.h"
#include "Game/Services/Trade/ShopAnalytics/PurchaseEventDeduplicator.h"
#include "Game/Services/Trade/ShopAnalytics/StoreProperties.h"

namespace Game::Services::ShopAnalytics {

namespace PaymentProcessorIds {
inline constexpr const char* AppStore = "app_store";
inline constexpr const char* GooglePlay = "google_play";
inline constexpr const char* AppCharge = "appcharge";
inline constexpr const char* Native = GooglePlay;  // the platform's own store
}

namespace VerificationStatuses {
inline constexpr const char* ServerVerified = "server_verified";
inline constexpr const char* NotChecked = "not_checked";
inline constexpr const char* Failed = "failed";
}

struct ProductAnalyticsProperties : StoreProps {
    int32_t levelOrder = 1;
    std::string currency;
    std::string revenue;
};

struct AfPurchase {
    std::string currency;
    std::string revenue;
    std::string contentId;
    std::string transactionId;
    std::string paymentProcessor;
    std::string processorTransactionId;
    std::string verificationStatus;
};

// Sends the analytics events about the shop, and about purchases in the platform's store and in the web shop.
class StoreAnalytics : Analytics::AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    // Leaves the currency and the revenue empty. The caller sets them, because they depend on the store.
    ProductAnalyticsProperties Describe(const std::string& productId) const;

    void SendStoreOpen(const std::string& placement);
    void SendStoreClose(const std::string& placement);
    void SendIapClick(const ProductAnalyticsProperties& product, const std::string& placement,
                      const std::string& paymentProcessor);
    void SendIapChoice(const ProductAnalyticsProperties& product, const std::string& placement);
    void SendIapComplete(const ProductAnalyticsProperties& product, const std::string& placement,
                         const std::string& transactionId, const std::string& paymentProcessor,
                         const std::string& processorTransactionId);
    void SendIapFail(const ProductAnalyticsProperties& product, const std::string& placement, const std::string& reason,
                     const std::string& paymentProcessor);
    void SendAfPurchase(const AfPurchase& purchase);
    void SendFbPurchase(const Purchases::StoreProduct& product, const std::string& transactionId);
    void SendRestoreClick(const std::string& paymentProcessor);
    void SendRestoreFinished(bool status, const std::string& paymentProcessor);

private:
    Velmora::Analytics::EventParams Begin(std::string_view eventName, const ProductAnalyticsProperties& product,
                                          const std::string& placement, const std::string& paymentProcessor) const;

    PurchaseEventDeduplicator& m_sent = Get();
};

// Sends the events about the shop windows, and about purchases in the platform's store.
class IShopAnalyticsService {
public:
    virtual ~IShopAnalyticsService() = default;
    virtual void TrackAfPurchase(const Purchases::StoreProduct& product, const std::string& transactionId) = 0;
    virtual void TrackFbPurchase(const Purchases::StoreProduct& product, const std::string& transactionId) = 0;
    virtual void TrackIapPurchased(const Purchases::StoreProduct& product, const std::string& placement,
                                   const std::string& transactionId) = 0;
    virtual void TrackIapPurchasedFailed(const Purchases::StoreProduct& product, const std::string& placement,
                                         const std::string& reason) = 0;
    // Call it when the player taps on a price. Sends the choice event if the player can choose where to pay, otherwise
    // the click event.
    virtual void TrackPurchaseIntent(const std::string& productId, const std::string& placement) = 0;
    virtual void TrackIapChoice(const std::string& productId, const std::string& placement) = 0;
    virtual void TrackIapClick(const std::string& productId, const std::string& placement,
                               const std::string& paymentProcessor) = 0;
    virtual void TrackPopupOpenAction(const std::string& placement) = 0;
    virtual void TrackPopupCloseAction(const std::string& placement) = 0;
    virtual void TrackRestore(bool status) = 0;
    virtual void TrackRestoreClicked() = 0;
};

class ShopAnalyticsService : public IShopAnalyticsService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void TrackAfPurchase(const Purchases::StoreProduct& product, const std::string& transactionId) override;
    void TrackFbPurchase(const Purchases::StoreProduct& product, const std::string& transactionId) override;
    void TrackIapPurchased(const Purchases::StoreProduct& product, const std::string& placement,
                           const std::string& transactionId) override;
    void TrackIapPurchasedFailed(const Purchases::StoreProduct& product, const std::string& placement,
                                 const std::string& reason) override;
    void TrackPurchaseIntent(const std::string& productId, const std::string& placement) override;
    void TrackIapChoice(const std::string& productId, const std::string& placement) override;
    void TrackIapClick(const std::string& productId, const std::string& placement,
                       const std::string& paymentProcessor) override;
    void TrackPopupOpenAction(const std::string& placement) override { m_store.SendStoreOpen(placement); }
    void TrackPopupCloseAction(const std::string& placement) override { m_store.SendStoreClose(placement); }
    void TrackRestore(bool status) override { m_store.SendRestoreFinished(status, PaymentProcessorIds::Native); }
    void TrackRestoreClicked() override { m_store.SendRestoreClick(PaymentProcessorIds::Native); }

private:
    ProductAnalyticsProperties Describe(const Purchases::StoreProduct& product) const;
    ProductAnalyticsProperties Describe(const std::string& productId) const;

    StoreAnalytics& m_store = Get();
};

class IAppChargePurchaseAnalytics {
public:
    virtual ~IAppChargePurchaseAnalytics() = default;
    virtual void TrackPurchaseCompleted(const std::string& productId, const std::string& placement,
                                        const std::string& transactionId, const std::string& processorOrderId,
                                        const std::string& currencyCode, std::optional<float> price) = 0;
    virtual void TrackPurchaseFailed(const std::string& productId, const std::string& placement,
                                     const std::string& failReason, const std::string& currencyCode,
                                     std::optional<float> price) = 0;
};

class AppChargePurchaseAnalytics : public IAppChargePurchaseAnalytics, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void TrackPurchaseCompleted(const std::string& productId, const std::string& placement, const std::string& transactionId,
                                const std::string& processorOrderId, const std::string& currencyCode,
                                std::optional<float> price) override;
    void TrackPurchaseFailed(const std::string& productId, const std::string& placement, const std::string& failReason,
                             const std::string& currencyCode, std::optional<float> price) override;

private:
    ProductAnalyticsProperties BuildProperties(const std::string& productId, const std::string& currencyCode,
                                               std::optional<float> price) const;

    StoreAnalytics& m_store = Get();
};

}
