#include "Game/Services/Trade/Purchases/Orders/StorePurchaseService.h"

#include <algorithm>

#include "Engine/Records/RecordJson.h"
#include "Game/Services/Trade/Purchases/Contents/IPackContentProvider.h"
#include "Game/Services/Trade/Purchases/Orders/ProductIds.h"

namespace Game::Services::Purchases::inline Orders {

using Catalogues::IAPItem;
using Engine::Task;
using Platform::StoreOrder;
using Platform::StoreOrderState;
using Rewards::GameRewardEntry;

static constexpr const char* DuplicateTransaction = "DuplicateTransaction";

namespace {

// The receipt is JSON. Its member `Payload` is a string with more JSON. In that, `json` is a string with the signed
// order.
struct Receipt {
    std::string Payload;
    RECORD(Receipt);
};
struct SignedPayload {
    std::string json;
    RECORD(SignedPayload);
};
struct SignedOrder {
    std::string orderId;
    RECORD(SignedOrder);
};
RECORD_MEMBERS(Receipt, "Game.Services.Purchases.Receipt", Payload)
RECORD_MEMBERS(SignedPayload, "Game.Services.Purchases.SignedPayload", json)
RECORD_MEMBERS(SignedOrder, "Game.Services.Purchases.SignedOrder", orderId)

template <class T>
std::string ReadMember(const std::string& json, std::string T::* member) {
    const auto record = json.empty() ? std::nullopt : Engine::FromJson<T>(json);
    return record ? (*record).*member : std::string();
}

std::string ShortId(std::string_view productId) { return std::string(TrimFullProductId(productId)); }

// The id of the order in GivenOrders. If the order has several products, each product has its own id.
std::string GrantId(const StoreOrder& order, std::string_view productId) {
    const bool isWhole = order.transactionId.empty() || order.products.size() == 1;
    return isWhole ? order.transactionId : order.transactionId + "/" + ShortId(productId);
}

}

std::string IAPHelper::GetAnalyticsOrderId(const StoreOrder& order) {
    const std::string payload = ReadMember(order.receipt, &Receipt::Payload);
    const std::string id = ReadMember(ReadMember(payload, &SignedPayload::json), &SignedOrder::orderId);
    return id.empty() ? order.transactionId : id;
}

StorePurchaseService::StorePurchaseService(Engine::Container& services) : ServiceUser(services) {
    m_events.Bind(m_connection.Initialized, [this] { OnProductsFetched(); });
    m_events.Bind(m_connection.InitializeFailed, [this] { m_notifier.FiredStoreInitializationComplete.Fire(false); });
    m_events.Bind(m_store.PurchasesFetched, [this] { OnPurchasesFetched(); });
    m_events.Bind(m_store.PurchasePending, [this](const StoreOrder& order) { m_work.Run(Deliver(order)); });
    m_events.Bind(m_store.PurchaseFailed, [this](const StoreOrder& order) { OnPurchaseFailed(order); });
}

Task<> StorePurchaseService::Initialize() {
    std::vector<Platform::StoreProductDefinition> products;
    for (const IAPItem& item : Get<Catalogues::IAPStorageDataProvider>().GetItems()) {
        products.push_back({item.productId, static_cast<Platform::StoreProductType>(item.iapItemType)});
    }
    co_await m_connection.Initialize(std::move(products));
}

void StorePurchaseService::OnProductsFetched() {
    m_isReady = ReadProducts();
    m_notifier.FiredStoreInitializationComplete.Fire(m_isReady);
    if (m_isReady) return;
    m_waitingForPrices = [](StorePurchaseService& self) -> Task<> {
        co_await self.m_frame.Until([&self] { return self.ReadProducts(); });
        self.m_isReady = true;
        self.m_notifier.FiredStoreInitializationComplete.Fire(true);
    }(*this);
}

bool StorePurchaseService::ReadProducts() {
    bool canSell = false;
    for (const Platform::StoreProductDetails& details : m_store.GetProducts()) {
        m_products[details.definition.id] = {
            .id = details.definition.id,
            .isoCurrencyCode = details.isoCurrencyCode,
            .localizedPrice = Velmora::Utils::ParseDecimal(details.localizedPrice).value_or(Velmora::Utils::Decimal()),
            .localizedPriceString = details.localizedPriceString,
            .type = static_cast<Catalogues::IAPItemType>(details.definition.type),
            .isAvailable = details.availableToPurchase};
        canSell |= details.availableToPurchase && !details.localizedPriceString.empty();
    }
    return canSell;
}

const StoreProduct* StorePurchaseService::GetProduct(std::string_view productId) const {
    const auto found = m_products.find(GetFullProductId(productId));
    return found == m_products.end() ? nullptr : &found->second;
}

Task<> StorePurchaseService::WaitForTimeOut() {
    for (double waited = 0; waited < ProcessingTimeOut;) {
        co_await m_frame.Next();
        if (!m_store.IsAskingPlayer()) waited += m_frame.Delta();
    }
}

Task<bool> StorePurchaseService::PurchaseItem(std::string productId) {
    const auto* product = GetProduct(productId);
    if (!m_isReady || m_inFlight || !product || !product->isAvailable) {
        m_logger.Debug(!m_isReady   ? "IAP | {0} | Not initialized."
                       : m_inFlight ? "IAP | {0} | Please wait, purchase in progress"
                                    : "IAP | {0} | Product {1} unavailable.",
                       LogKey, productId);
        co_return false;
    }
    m_logger.Debug("IAP | {0} | Purchasing {1}...", LogKey, product->id);
    // The started purchase and its contents are saved, because the order may arrive after a restart of the game.
    const std::string id = ShortId(product->id);
    m_transactions.SetPurchaseStarted(id, true);
    m_givenOrders.StartPaying(id, Get<IPackContentProvider>().GetPackContent(id));
    m_work.Run(m_givenOrders.SaveData(Storage::SaveOption::Immediately));
    Engine::TaskSource<bool> answer;
    m_inFlight = {product->id, answer};
    const Engine::DisposableAction over([this] { m_inFlight.reset(); });
    const Task<> timeOut = [](StorePurchaseService& self, auto source) -> Task<> {
        co_await self.WaitForTimeOut();
        source.SetValue(false);
    }(*this, answer);
    m_store.Purchase(product->id);
    co_return co_await answer.Wait();
}

void StorePurchaseService::OnPurchaseFailed(const StoreOrder& order) {
    // `DuplicateTransaction` means that an earlier order of the product was not confirmed. The store delivers that
    // order again, and it completes this purchase.
    const bool comesAgain = order.failureReason == DuplicateTransaction;
    if (comesAgain) {
        m_logger.Warning(
            "IAP | {0} | Purchase rejected as already owned - re-fetching purchases to confirm the leftover order", LogKey);
    }
    auto purchase = m_inFlight && Contains(order.products, m_inFlight->productId) ? m_inFlight : std::nullopt;
    if (purchase) m_inFlight->waitsForLeftover = comesAgain;
    if (purchase && comesAgain) {
        m_logger.Information(
            "IAP | {0} | DuplicateTransaction for {1} - keeping purchase in flight while recovery re-fetches the leftover "
            "order",
            LogKey, purchase->productId);
    }
    for (const std::string& productId : order.products) {
        if (!comesAgain) m_transactions.EndRefusedPurchase(ShortId(productId));
        m_notifier.FiredPurchaseFail.Fire(GetProduct(productId), order.failureReason);
    }
    if (comesAgain) {
        m_connection.RefetchPurchases();
    } else if (purchase) {
        purchase->answer.SetValue(false);
    }
}

void StorePurchaseService::OnPurchasesFetched() {
    m_purchasesFetched.SetValue();
    if (m_deliversLeftovers || m_inFlight) DeliverPending();
    auto purchase = m_inFlight;
    const auto isLeft = [&](const StoreOrder& order) {
        return order.state == StoreOrderState::Pending && Contains(order.products, purchase->productId);
    };
    if (!purchase || !purchase->waitsForLeftover || std::ranges::any_of(m_store.GetPurchases(), isLeft)) return;
    // The store has refused the purchase, but has no earlier order to deliver: the player already owns the product.
    m_transactions.SetPurchaseStarted(ShortId(purchase->productId), false);
    purchase->answer.SetValue(false);
}

Task<> StorePurchaseService::FinishIncompleteTransactions() {
    co_await m_purchasesFetched.Wait();
    m_logger.Debug("IAP | {0} | Finish Incomplete Transactions", LogKey);
    m_deliversLeftovers = true;
    DeliverPending();
}

void StorePurchaseService::RefreshPurchases() {
    if (!m_isReady) return;
    m_logger.Debug("IAP | {0} | RefetchPurchases requested", LogKey);
    m_connection.RefetchPurchases();
}

void StorePurchaseService::DeliverPending() {
    for (const StoreOrder& order : std::vector(m_store.GetPurchases())) {
        if (order.state == StoreOrderState::Pending) m_work.Run(Deliver(order));
    }
}

Task<> StorePurchaseService::Deliver(StoreOrder order) {
    const std::string& transaction = order.transactionId;
    if (!transaction.empty() && !m_delivering.insert(transaction).second) co_return;
    const Engine::DisposableAction over([&] { m_delivering.erase(transaction); });

    auto purchase = FindPurchase(order);
    const std::string awaited = purchase ? purchase->productId : "";
    std::map<std::string, bool> given;  // the value is true if the order completes a started purchase
    for (const std::string& productId : order.products) {
        m_logger.Information(
            "IAP | {0} | OnPurchasePending {1} (Tx:{2}, isRestoreAttempt={3}, HasUserInitiatedPurchase={4})", LogKey,
            productId, transaction, !m_transactions.IsPurchaseStarted(ShortId(productId)),
            m_transactions.GetRestoreAttempt());
        // An order that was given earlier does not complete a newer purchase, unless the store has refused that
        // purchase because of this order (see PurchaseInFlight::waitsForLeftover).
        const bool isAnswer = productId == awaited || !m_transactions.IsTransactionGranted(GrantId(order, productId));
        if (GrantProduct(order, productId, productId == awaited)) given[productId] = isAnswer;
    }
    if (!given.empty()) {
        if (m_notifier.PostPurchaseFlushAsync) co_await m_notifier.PostPurchaseFlushAsync();
        for (const auto& [productId, isAnswer] : given) MarkAsBought(productId, isAnswer);
    }
    // An order that could not be given completely is not confirmed, so the store delivers it again later.
    if (given.size() == order.products.size()) m_store.ConfirmPurchase(order);
    if (!purchase) co_return;
    if (purchase->waitsForLeftover && given.contains(awaited)) {
        m_logger.Information("IAP | {0} | Recovery delivered {1} - completing the awaited purchase as success", LogKey,
                             awaited);
    }
    purchase->answer.SetValue(given.contains(awaited));
}

// The current purchase, if this order answers it.
std::optional<StorePurchaseService::PurchaseInFlight> StorePurchaseService::FindPurchase(const StoreOrder& order) const {
    if (!m_inFlight || !Contains(order.products, m_inFlight->productId)) return std::nullopt;
    const bool isOld = m_transactions.IsTransactionGranted(GrantId(order, m_inFlight->productId));
    return isOld && !m_inFlight->waitsForLeftover ? std::nullopt : m_inFlight;
}

// Gives the product, unless this order was given before or the player already owns the non-consumable product. Returns
// whether the order may be confirmed to the store.
bool StorePurchaseService::GrantProduct(const StoreOrder& order, const std::string& productId, bool isAwaited) {
    const auto* product = GetProduct(productId);
    const auto* item = Get<Catalogues::IAPStorageDataProvider>().GetItem(productId);
    if (!product || !item) {
        m_notifier.FiredPurchaseFail.Fire(product, product ? "item is empty" : "product is null");
        return false;
    }
    const std::string id = ShortId(productId);
    const bool wasAskedFor = m_transactions.IsPurchaseStarted(id);
    const bool alreadyGranted = m_transactions.IsTransactionGranted(GrantId(order, productId));
    if (!alreadyGranted && !item->IsConsumable() && m_transactions.IsProductBought(id)) {
        m_logger.Information("IAP | {0} | HandleCompletedPurchase | BLOCK re-grant {1} (isBought=true, nonConsumable)",
                             LogKey, id);
        return true;
    }
    if (alreadyGranted) {
        m_logger.Information(
            "IAP | {0} | HandleCompletedPurchase | BLOCK duplicate transaction {1} for {2} (already granted)", LogKey,
            order.transactionId, id);
    } else {
        m_logger.Information(
            "IAP | {0} | HandleCompletedPurchase | PASS {1} (isBought={2}, isConsumable={3}) → SetProductBought", LogKey, id,
            m_transactions.IsProductBought(id), item->IsConsumable());
    }
    const bool isRestored = !wasAskedFor && !item->IsConsumable();
    const std::string grant = GrantId(order, productId);
    const auto giving = m_givenOrders.UseSeenContents(id, id);
    if (!alreadyGranted) {
        m_transactions.MarkTransactionGranted(
            grant, isRestored ? std::vector<GameRewardEntry>() : Get<IPackContentProvider>().GetPackContent(id));
    }
    try {
        m_notifier.FiredStoreItemOpened.Fire({.product = *product,
                                              .transactionId = GetAnalyticsOrderId(order),
                                              .isRestoreProcess = isRestored,
                                              .showRewardAnimations = wasAskedFor,
                                              .alreadyGranted = alreadyGranted,
                                              .isAwaited = isAwaited});
        return true;
    } catch (const std::exception& error) {
        m_logger.Error(error, "IAP | {0} | {1} is paid for, but its rewards could not be given", LogKey, productId);
        if (!alreadyGranted) m_transactions.UnmarkTransaction(grant);
        return false;
    }
}

void StorePurchaseService::MarkAsBought(const std::string& productId, bool isAnswer) {
    const std::string id = ShortId(productId);
    m_transactions.SetProductBought(id);
    m_transactions.ClearPurchasedOutsideStore(id);
    if (isAnswer) m_transactions.SetPurchaseStarted(id, false);
}

bool StorePurchaseService::IsItemPurchased(std::string_view productId) const {
    if (m_transactions.IsProductBought(TrimFullProductId(productId))) return true;
    const auto* product = GetProduct(productId);
    if (!product || product->type != Catalogues::IAPItemType::NonConsumable) return false;
    return std::ranges::any_of(m_store.GetPurchases(), [&](const StoreOrder& order) {
        // An order that was not delivered yet does not count: the player gets the product on delivery.
        const bool isDelivered =
            order.state == StoreOrderState::Confirmed || m_transactions.IsTransactionGranted(GrantId(order, productId));
        return isDelivered && !order.receipt.empty() && Contains(order.products, productId);
    });
}

Task<> StorePurchaseService::Restore() {
    if (!m_isReady) co_return m_logger.Debug("IAP | {0} | Restore failed: not initialized.", LogKey);
    if (m_restore) {
        m_logger.Debug("IAP | {0} | Restore already in progress.", LogKey);
        co_await m_restore->Wait();
        co_return;
    }
    Engine::TaskSource<> restore;
    m_restore = restore;
    m_work.Run([this, restore]() -> Task<> {
        co_await WaitForTimeOut();
        CompleteRestore(restore, std::nullopt);
    });
    m_store.RestoreTransactions([this, restore](bool isSuccess, const std::string& message) {
        m_logger.Debug("IAP | {0} | Transactions restored. Result: {1} Message: {2}", LogKey, isSuccess, message);
        CompleteRestore(restore, isSuccess);
    });
    co_await restore.Wait();
}

// `isSuccess` is empty after a timeout.
void StorePurchaseService::CompleteRestore(Engine::TaskSource<> restore, std::optional<bool> isSuccess) {
    using enum RestoreResult;
    if (restore.IsDone()) return;
    m_restore.reset();
    const bool wasRestored = m_hasRestored || m_inFlight || m_transactions.GetRestoreProcessed();
    m_hasRestored = isSuccess.value_or(false);
    if (m_hasRestored) m_transactions.SetRestoreProcessed(true);
    restore.SetValue();
    m_notifier.FiredTransactionRestored.Fire(m_hasRestored, !isSuccess       ? RestoreFailedServerTimeout
                                                            : !m_hasRestored ? RestoreFailedUnknown
                                                            : wasRestored    ? RestoreSuccessAlreadyRestored
                                                                             : RestoreSuccess);
}

}
