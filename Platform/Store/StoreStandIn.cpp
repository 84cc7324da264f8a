#include "Platform/Store/StoreStandIn.h"

#include <algorithm>

#include "Engine/Crypto/Hash.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Files/Files.h"
#include "Engine/Records/RecordJson.h"

namespace Platform {

RECORD_MEMBERS(StoreOrder, "Platform.StoreOrder", transactionId, receipt, products, state, failureReason, details)

namespace {
struct StoreFile {
    std::vector<StoreOrder> orders;
    RECORD(StoreFile);
};
RECORD_MEMBERS(StoreFile, "Platform.StoreFile", orders)
}

using Engine::Task;

StoreStandIn::StoreStandIn(Engine::Frame& frame, std::filesystem::path file)
    : m_frame(frame), m_file(std::move(file)), m_work(frame.Errors()) {
    if (const auto text = Engine::Files::ReadOrQuarantine(m_file)) {
        if (auto kept = Engine::FromJson<StoreFile>(*text)) m_orders = std::move(kept->orders);
    }
}

void StoreStandIn::Save() { Engine::Files::Write(m_file, Engine::ToJson(StoreFile{m_orders})); }

void StoreStandIn::AddOrder(StoreOrder order) {
    m_orders.push_back(std::move(order));
    Save();
}

void StoreStandIn::FetchProducts(std::vector<StoreProductDefinition> products) {
    m_products.clear();
    for (auto& product : products) {
        const auto price = priceOf ? priceOf(product.id) : std::nullopt;
        if (price) m_products.push_back({std::move(product), "$" + *price, *price, "USD"});
    }
    ProductsFetched.Fire();
}

void StoreStandIn::FetchPurchases() {
    if (isConnected) {
        PurchasesFetched.Fire();
    } else {
        PurchasesFetchFailed.Fire("NotConnected");
    }
}

Task<> StoreStandIn::Sell(std::string productId) {
    StoreOrder order{.products = {productId}, .failureReason = refusesWith};
    const auto product = std::ranges::find(
        m_products, productId, [](const StoreProductDetails& details) -> const auto& { return details.definition.id; });
    if (product == m_products.end()) order.failureReason = "ProductUnavailable";
    // A product in `m_orders` cannot be bought again: it was not delivered yet, or it can be bought only once.
    const auto isSame = [&](const StoreOrder& kept) { return kept.products == order.products; };
    if (order.failureReason.empty() && std::ranges::any_of(m_orders, isSame)) order.failureReason = "DuplicateTransaction";
    if (order.failureReason.empty() && sheet) {
        m_isAsking = true;
        const Engine::DisposableAction answered([this] { m_isAsking = false; });
        if (!co_await sheet(*product)) order.failureReason = "UserCancelled";
    }
    if (order.failureReason.empty()) {
        // From here on the order is paid.
        order.transactionId = "GPA." + Engine::Crypto::NewGuid();
        order.receipt = R"({"TransactionID":")" + order.transactionId + R"("})";
        AddOrder(order);
    }
    if (answerSeconds > 0) co_await m_frame.Seconds(answerSeconds);
    if (!order.failureReason.empty()) {
        order.state = StoreOrderState::Failed;
        PurchaseFailed.Fire(order);
        co_return;
    }
    PurchasePending.Fire(order);
    if (deliversTwice) PurchasePending.Fire(order);
}

void StoreStandIn::ConfirmPurchase(const StoreOrder& order) {
    StoreOrder answer = order;
    if (failingConfirmations > 0) {
        --failingConfirmations;
        answer.state = StoreOrderState::Failed;
        answer.failureReason = "Unknown";
        PurchaseConfirmed.Fire(answer);
        return;
    }
    answer.state = StoreOrderState::Confirmed;
    confirmed.push_back(order.transactionId);
    const auto isOnce = [&](const std::string& id) {
        return std::ranges::any_of(m_products, [&](const StoreProductDetails& product) {
            return product.definition.id == id && product.definition.type != StoreProductType::Consumable;
        });
    };
    // Confirmed orders of products that can be bought only once are kept, so that the player can restore them.
    std::erase_if(m_orders, [&](const StoreOrder& kept) { return kept.transactionId == order.transactionId; });
    if (std::ranges::any_of(answer.products, isOnce)) m_orders.push_back(answer);
    Save();
    PurchaseConfirmed.Fire(answer);
}

void StoreStandIn::RestoreTransactions(std::function<void(bool, const std::string&)> callback) {
    m_work.Run(
        [this](const auto& tell) -> Task<> {
            if (answerSeconds > 0) co_await m_frame.Seconds(answerSeconds);
            if (isConnected) {
                for (StoreOrder order : std::vector(m_orders)) {
                    order.state = StoreOrderState::Pending;
                    PurchasePending.Fire(order);
                }
            }
            tell(isConnected, isConnected ? "" : "NotConnected");
        },
        std::move(callback));
}

}
