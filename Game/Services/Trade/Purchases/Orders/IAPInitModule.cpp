#include "Game/Services/Trade/Purchases/Orders/IAPInitModule.h"

#include <algorithm>
#include <cmath>

namespace Game::Services::Purchases::inline Orders {

using Engine::Task;
using Platform::StoreOrder;

IAPInitModule::IAPInitModule(Engine::Container& services) : ServiceUser(services) {}

Task<> IAPInitModule::Initialize(std::vector<Platform::StoreProductDefinition> products) {
    m_products = std::move(products);
    m_events.Bind(m_store.ProductsFetched, [this] { OnProductsFetched(); });
    m_events.Bind(m_store.ProductsFetchFailed, [this](const std::string& reason, const auto& failed) {
        m_logger.Debug("IAP | {0} | Products Fetch FAILED: reason={1}, failedCount={2}", LogKey, reason, failed.size());
        Retry([this, failed] { FetchProducts(failed); });
    });
    m_events.Bind(m_store.Disconnected, [this](const std::string& description) { OnDisconnected(description); });
    m_events.Bind(m_store.PurchasesFetched, [this] { m_failuresInRow = 0; });
    m_events.Bind(m_store.PurchasesFetchFailed, [this](const std::string& reason) {
        m_logger.Debug("IAP | {0} | Purchases Fetch Failed: {1}", LogKey, reason);
        Retry([this] { RefetchPurchases(); });
    });
    m_events.Bind(m_store.PurchaseConfirmed, [this](const StoreOrder& order) { OnConfirmed(order); });
    co_await ConnectAsync();
}

Task<> IAPInitModule::ConnectAsync() {
    m_logger.Debug("IAP | {0} | Connecting to store...", LogKey);
    if (co_await m_store.Connect()) FetchProducts(m_products);
}

void IAPInitModule::FetchProducts(std::vector<Platform::StoreProductDefinition> products) {
    m_logger.Debug("IAP | {0} | FetchProducts called, count={1}", LogKey, products.size());
    m_store.FetchProducts(std::move(products));
}

void IAPInitModule::OnProductsFetched() {
    // Without a network, the products come from the store's cache and may be outdated.
    if (!m_internet.IsReachable()) {
        Retry([this] { FetchProducts(m_products); });
        return;
    }
    m_logger.Debug("IAP | {0} | OnProductsFetched count={1}", LogKey, m_store.GetProducts().size());
    m_failuresInRow = 0;
    Initialized.Fire();
    RefetchPurchases();
}

void IAPInitModule::OnDisconnected(const std::string& description) {
    m_logger.Debug("IAP | {0} | Disconnected {1}", LogKey, description);
    InitializeFailed.Fire();
    Retry([this] { m_work.Run(ConnectAsync()); });
}

template <class Work>
void IAPInitModule::Retry(Work work) {
    constexpr double LongestDelay = 60;
    const double delay = m_failuresInRow == 0 ? 0 : std::min(LongestDelay, std::exp2(m_failuresInRow - 1));
    ++m_failuresInRow;
    m_work.Run([this, work, delay]() -> Task<> {
        co_await m_frame.Next();
        co_await WaitForInternet();
        if (delay > 0) co_await m_frame.Seconds(delay);
        work();
    });
}

void IAPInitModule::OnConfirmed(const StoreOrder& order) {
    if (order.transactionId.empty()) return;
    if (order.state != Platform::StoreOrderState::Failed) {
        m_confirmRetries.erase(order.transactionId);
    } else if (order.failureReason != "ExistingPurchasePending") {
        m_work.Run(RetryConfirmPurchase(order));
    }
}

Task<> IAPInitModule::RetryConfirmPurchase(StoreOrder failed) {
    int& retries = m_confirmRetries[failed.transactionId];
    if (retries >= MaxConfirmRetryAttempts) {
        m_logger.Error(
            "IAP | {0} | Giving up confirming Tx:{1} after {2} attempts - product stays owned until next launch. Reason:{3} "
            "Details:{4}",
            LogKey, failed.transactionId, retries, failed.failureReason, failed.details);
        co_return;
    }
    const int attempt = ++retries;
    m_logger.Warning("IAP | {0} | Confirm failed for Tx:{1} (reason:{2}) - retry {3}/{4} once network is back", LogKey,
                     failed.transactionId, failed.failureReason, attempt, MaxConfirmRetryAttempts);
    co_await WaitForInternet();
    co_await m_frame.Seconds(attempt * ConfirmRetryDelaySeconds);
    const auto& orders = m_store.GetPurchases();
    const auto found = std::ranges::find_if(orders, [&](const StoreOrder& order) {
        return order.transactionId == failed.transactionId && order.state == Platform::StoreOrderState::Pending;
    });
    if (found == orders.end()) {
        m_confirmRetries.erase(failed.transactionId);
    } else {
        m_store.ConfirmPurchase(StoreOrder(*found));
    }
}

}
