#include "Modules/AdditionalPayment/AppChargeApiService.h"

#include <algorithm>

namespace Velmora::AdditionalPayment {

using Engine::CancellationToken;
using Engine::Task;

RECORD_MEMBERS(AppChargeMediationSettings, "Velmora.AdditionalPayment.AppChargeMediationSettings", useCustomStatusListener,
               retryDelayMs, apiRoute)
RECORD_MEMBERS(CheckoutDataContainer, "Velmora.AdditionalPayment.CheckoutDataContainer", id, product, storeIdentifier,
               storeIdentifierOriginal, parsedUrl)
RECORD_MEMBERS_BUT((orderId), ProductData, "Velmora.AdditionalPayment.ProductData", offerId, price, priceInCents,
                   currencyCode, countryCode)

namespace {

struct AppChargeInitialRequest : Http::AuthorizedRequest {
    std::string product;
    std::string firebase_id;
    RECORD(AppChargeInitialRequest);
};
RECORD_MEMBERS_OF(AppChargeInitialRequest, Http::AuthorizedRequest, "Velmora.AdditionalPayment.AppChargeInitialRequest",
                  product, firebase_id)

struct CompletedTransactionsRequest : Http::AuthorizedRequest {
    std::vector<int64_t> given;
    RECORD(CompletedTransactionsRequest);
};
RECORD_MEMBERS_OF(CompletedTransactionsRequest, Http::AuthorizedRequest,
                  "Velmora.AdditionalPayment.CompletedTransactionsRequest", given)

struct OrderDataResponse {
    int64_t id = 0;
    std::string platform;
    std::string paymentStatus;
    std::string product;
    std::string storeIdentifier;
    std::string storeIdentifierOriginal;
    std::string paymentProductType;
    std::string createdAt;
    RECORD(OrderDataResponse);
};
RECORD_MEMBERS(OrderDataResponse, "Velmora.AdditionalPayment.OrderDataResponse", id, platform, paymentStatus, product,
               storeIdentifier, storeIdentifierOriginal, paymentProductType, createdAt)

template <class Row>
struct RowsResponse {
    std::optional<std::vector<std::optional<Row>>> rows;
    RECORD(RowsResponse);
};
template <class Row>
RECORD_MEMBERS(RowsResponse<Row>, "Velmora.AdditionalPayment.RowsResponse", rows)

template <class Enum, size_t Count>
Enum Parse(std::string_view text, const std::string_view (&names)[Count]) {
    const auto isSame = [text](std::string_view name) {
        return std::ranges::equal(name, text, {}, {}, [](char letter) {
            return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
        });
    };
    const auto found = std::ranges::find_if(names, isSame);
    return found == std::end(names) ? Enum() : static_cast<Enum>(found - names + 1);
}

}

PaymentStatus ParsePaymentStatus(std::string_view text) {
    static constexpr std::string_view Names[] = {"initiate",           "success", "failed", "pending",  "canceled",
                                                 "canceled_by_system", "expired", "killed", "refunded", "revoked"};
    return Parse<PaymentStatus>(text, Names);
}

PaymentProductType ParsePaymentProductType(std::string_view text) {
    static constexpr std::string_view Names[] = {"consumable", "non_consumable", "auto_renewing", "non_renewing",
                                                 "appcharge"};
    return Parse<PaymentProductType>(text, Names);
}

Task<CheckoutDataContainer> AppChargeApiService::RequestCheckout(std::string product, PurchaseInfo purchaseInfo,
                                                                 CancellationToken token) {
    const std::string route = BuildRoute("appcharge/initiate");
    m_logger.Information("{0} requesting checkout. OfferId: {1}, Route: {2}", Tag, product, route);
    AppChargeInitialRequest request;
    request.product = product;
    request.firebase_id = purchaseInfo.firebaseId;
    auto answer = co_await m_http.Request<CheckoutDataContainer>(BuildRequest(route, request), std::move(token));
    if (!answer.IsSuccess() || !answer.response) {
        m_logger.Warning("{0} checkout request failed. OfferId: {1}, Error: {2}", Tag, product,
                         Engine::NameOf(answer.errorType));
        co_return CheckoutDataContainer();
    }
    m_logger.Information("{0} checkout response received. Product: {1}", Tag, answer.response->product);
    co_return std::move(*answer.response);
}

Task<OrdersData> AppChargeApiService::RequestCompletedTransaction(CancellationToken token, std::vector<int64_t> given) {
    CompletedTransactionsRequest request;
    request.given = std::move(given);
    return RequestOrders("transactions/completed", "completed transactions", std::move(request), std::move(token));
}

Task<OrdersData> AppChargeApiService::RequestNonCompletedTransaction(CancellationToken token) {
    return RequestOrders("transactions/non-completed", "non-completed transactions", Http::AuthorizedRequest(),
                         std::move(token));
}

Task<ProductsData> AppChargeApiService::RequestAllProducts(CancellationToken token) {
    auto rows = co_await RequestRows<ProductData>(BuildRoute("appcharge/offers"), "all products", Http::AuthorizedRequest(),
                                                  std::move(token));
    ProductsData products{.status = rows ? DataStatus::Success : DataStatus::Failed};
    if (rows) products.offers = std::move(*rows);
    co_return products;
}

Task<OrdersData> AppChargeApiService::RequestOrders(std::string_view path, std::string_view name,
                                                    Http::AuthorizedHttpRequestData::Content content,
                                                    CancellationToken token) {
    auto rows = co_await RequestRows<OrderDataResponse>(BuildRoute(path), name, std::move(content), std::move(token));
    OrdersData orders{.status = rows ? DataStatus::Success : DataStatus::Failed};
    for (auto& row : rows.value_or(std::vector<OrderDataResponse>())) {
        orders.orders.push_back({.id = row.id,
                                 .paymentStatus = ParsePaymentStatus(row.paymentStatus),
                                 .product = std::move(row.product),
                                 .paymentProductType = ParsePaymentProductType(row.paymentProductType),
                                 .createdAt = std::move(row.createdAt),
                                 .storeIdentifier = std::move(row.storeIdentifier),
                                 .storeIdentifierOriginal = std::move(row.storeIdentifierOriginal)});
    }
    co_return orders;
}

template <class Row>
Task<std::optional<std::vector<Row>>> AppChargeApiService::RequestRows(std::string route, std::string_view name,
                                                                       Http::AuthorizedHttpRequestData::Content content,
                                                                       CancellationToken token) {
    m_logger.Information("{0} requesting {1}. Route: {2}", Tag, name, route);
    auto answer = co_await m_http.Request<RowsResponse<Row>>(BuildRequest(route, std::move(content)), std::move(token));
    if (!answer.IsSuccess() || !answer.response) {
        m_logger.Warning("{0} {1} request failed. Error: {2}", Tag, name, Engine::NameOf(answer.errorType));
        co_return std::nullopt;
    }
    m_logger.Information("{0} {1} response received.", Tag, name);
    const std::string_view kind = std::is_same_v<Row, ProductData> ? "products" : "orders";
    if (!answer.response->rows) {
        m_logger.Warning("{0} {1} {2} == null", Tag, name, kind);
        co_return std::nullopt;
    }
    if (answer.response->rows->empty()) m_logger.Information("{0} {1} response {2} is empty", Tag, name, kind);
    std::vector<Row> rows;
    for (auto& row : *answer.response->rows) {
        if (row) rows.push_back(std::move(*row));
    }
    co_return rows;
}

std::string AppChargeApiService::BuildRoute(std::string_view path) const {
    std::string route = m_settings.apiRoute;
    if (!route.ends_with('/')) route += '/';
    return route + std::string(path);
}

Http::AuthorizedHttpRequestService::BuildRequest AppChargeApiService::BuildRequest(
    std::string route, Http::AuthorizedHttpRequestData::Content content) const {
    return [this, route = std::move(route), content = std::move(content)] {
        return m_builder.Build({.accessToken = m_user.AccessToken(),
                                .route = route,
                                .content = content,
                                .retryService = Http::RetryAfter(m_settings.retryDelayMs)});
    };
}

}
