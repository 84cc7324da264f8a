#pragma once

#include <optional>
#include <set>

#include "Game/Services/Content/Catalogues/IAPStorageDataProvider.h"
#include "Game/Services/Trade/Purchases/IIAPPurchasesNotifier.h"
#include "Game/Services/Trade/Purchases/Orders/IAPInitModule.h"
#include "Game/Services/Trade/Purchases/Orders/IAPTransactionsRepository.h"

namespace Game::Services::Purchases::inline Orders {

// Buys in the platform's store, one thing at a time, and sees to it that what was paid for arrives once, however slow the store
// is and whenever the game ends: it is noted as given and given, both are saved in one step, and only then the store hears of
// it. An order that the store has not heard of comes again.
class StorePurchaseService : public IAPPurchaseService, Engine::ServiceUser {
public:
    static constexpr double ProcessingTimeOut = 10;

    explicit StorePurchaseService(Engine::Container& services);

    // Ends when it has tried to reach the store. IPurchaseOrchestrator has to listen by then.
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
    struct PurchaseInFlight {
        std::string productId;
        Engine::TaskSource<bool> answer;
        // The store has an order of that product already, and sells it only when that is delivered.
        bool waitsForLeftover = false;
    };

    void OnProductsFetched();
    bool ReadProducts();
    void OnPurchasesFetched();
    void OnPurchaseFailed(const Platform::StoreOrder& order);

    void DeliverPending();
    Engine::Task<> Deliver(Platform::StoreOrder order);
    std::optional<PurchaseInFlight> FindPurchase(const Platform::StoreOrder& order) const;
    bool Open(const Platform::StoreOrder& order, const std::string& productId, bool isAwaited);
    void NoteAsBought(const std::string& productId, bool isAnswer);

    void CompleteRestore(Engine::TaskSource<> restore, std::optional<bool> isSuccess);
    // Not while the player looks at the store's window.
    Engine::Task<> WaitForTimeOut();

    Platform::StoreController& m_store = Get();
    IAPTransactionsRepository& m_transactions = Get();
    GivenOrders& m_givenOrders = Get();
    IIAPPurchasesNotifier& m_notifier = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();
    Engine::Frame& m_frame = Get();
    IAPInitModule m_connection{Services()};

    std::map<std::string, StoreProduct, std::less<>> m_products;  // by their whole names
    bool m_isReady = false;
    Engine::Task<> m_waitingForPrices;
    Engine::TaskSource<> m_purchasesFetched;

    std::optional<PurchaseInFlight> m_inFlight;
    bool m_deliversLeftovers = false;    // not before the player is where rewards can be shown
    std::set<std::string> m_delivering;  // transactions

    std::optional<Engine::TaskSource<>> m_restore;
    bool m_hasRestored = false;

    Engine::EventBinder m_events;
    Engine::TaskScope m_work{m_frame.Errors()};
};

}
