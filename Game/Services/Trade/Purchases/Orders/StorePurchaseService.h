#pragma once

#include <optional>
#include <set>

#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/IAPInitModule.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"

namespace Game::Services::Purchases::inline Orders {

// Buys products in the platform's store, one at a time. Each paid order is given exactly once, even if the store is
// slow or the game is closed meanwhile. The rewards and the order's id are saved in one step, and only then is the
// order confirmed to the store. The store delivers unconfirmed orders again.
class StorePurchaseService : public IAPPurchaseService, Engine::ServiceUser {
public:
    static constexpr double ProcessingTimeOut = 10;  // seconds

    explicit StorePurchaseService(Engine::Container& services);

    // Ends after the first attempt to connect to the store. Call IPurchaseOrchestrator::Initialize before, so that no
    // order is missed.
    Engine::Task<> Initialize();

    bool IsInitialized() const override { return m_isReady; }
    const StoreProduct* GetProduct(std::string_view productId) const override;
    Engine::Task<bool> PurchaseItem(std::string productId) override;
    Engine::Task<> Restore() override;
    void RefreshPurchases() override;
    Engine::Task<> FinishIncompleteTransactions() override;
    bool ArePurchasesFetched() const override { return m_isReady && m_purchasesFetched.IsDone(); }
    bool IsItemPurchased(std::string_view productId) const override;

private:
    static constexpr const char* LogKey = IAPInitModule::LogKey;

    struct PurchaseInFlight {
        std::string productId;
        Engine::TaskSource<bool> answer;
        // The store has refused the purchase because an earlier order of the product was not confirmed. When the store
        // delivers that order again, it completes this purchase.
        bool waitsForLeftover = false;
    };

    void OnProductsFetched();
    bool ReadProducts();
    void OnPurchasesFetched();
    void OnPurchaseFailed(const Platform::StoreOrder& order);

    void DeliverPending();
    Engine::Task<> Deliver(Platform::StoreOrder order);
    std::optional<PurchaseInFlight> FindPurchase(const Platform::StoreOrder& order) const;
    bool GrantProduct(const Platform::StoreOrder& order, const std::string& productId, bool isAwaited);
    void MarkAsBought(const std::string& productId, bool isAnswer);

    void CompleteRestore(Engine::TaskSource<> restore, std::optional<bool> isSuccess);
    // The time while the store's window is open does not count.
    Engine::Task<> WaitForTimeOut();

    Platform::StoreController& m_store = Get();
    IAPTransactionsRepository& m_transactions = Get();
    GivenOrders& m_givenOrders = Get();
    IIAPPurchasesNotifier& m_notifier = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::Frame& m_frame = Get();
    IAPInitModule m_connection{Services()};

    std::map<std::string, StoreProduct, std::less<>> m_products;  // by full product id
    bool m_isReady = false;
    Engine::Task<> m_waitingForPrices;
    Engine::TaskSource<> m_purchasesFetched;

    std::optional<PurchaseInFlight> m_inFlight;
    bool m_deliversLeftovers = false;    // set once the player is on a screen that can show rewards
    std::set<std::string> m_delivering;  // transaction ids

    std::optional<Engine::TaskSource<>> m_restore;
    bool m_hasRestored = false;

    Engine::EventBinder m_events;
    Engine::TaskScope m_work{m_frame.Errors()};
};

}
