#pragma once

#include "Modules/AdditionalPayment/IAdditionalPaymentService.h"
#include "Modules/Http/AuthorizedHttpRequestService.h"

namespace Velmora::AdditionalPayment {

struct AppChargeMediationSettings {
    bool useCustomStatusListener = true;  // if false, the application's payment listener is not used
    std::vector<int32_t> retryDelayMs{1000, 3000, 5000};
    std::string apiRoute;  // prefix of all web shop routes
    RECORD(AppChargeMediationSettings);
};

PaymentStatus ParsePaymentStatus(std::string_view text);
PaymentProductType ParsePaymentProductType(std::string_view text);

// All fields are empty if the request failed.
struct CheckoutDataContainer {
    int64_t id = 0;
    std::string product;
    std::string storeIdentifier;
    std::string storeIdentifierOriginal;
    std::string parsedUrl;
    RECORD(CheckoutDataContainer);
};

// Failures are returned as results. Only Engine::Cancelled is thrown.
class AppChargeApiService {
public:
    AppChargeApiService(const AppChargeMediationSettings& settings, Http::AuthorizedHttpRequestService& http,
                        const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                        Logging::ILogger& logger)
        : m_settings(settings), m_http(http), m_builder(builder), m_user(user), m_logger(logger) {}

    Engine::Task<CheckoutDataContainer> RequestCheckout(std::string product, PurchaseInfo purchaseInfo,
                                                        Engine::CancellationToken token);
    Engine::Task<OrdersData> RequestCompletedTransaction(Engine::CancellationToken token, std::vector<int64_t> given);
    Engine::Task<OrdersData> RequestNonCompletedTransaction(Engine::CancellationToken token);
    Engine::Task<ProductsData> RequestAllProducts(Engine::CancellationToken token);

private:
    static constexpr const char* Tag = "[AppChargeApiService]";

    Engine::Task<OrdersData> RequestOrders(std::string_view path, std::string_view name,
                                           Http::AuthorizedHttpRequestData::Content content,
                                           Engine::CancellationToken token);
    template <class Row>
    Engine::Task<std::optional<std::vector<Row>>> RequestRows(std::string route, std::string_view name,
                                                              Http::AuthorizedHttpRequestData::Content content,
                                                              Engine::CancellationToken token);
    std::string BuildRoute(std::string_view path) const;
    Http::AuthorizedHttpRequestService::BuildRequest BuildRequest(std::string route,
                                                                  Http::AuthorizedHttpRequestData::Content content) const;

    const AppChargeMediationSettings& m_settings;
    Http::AuthorizedHttpRequestService& m_http;
    const Http::AuthorizedRequestBuilder& m_builder;
    const User::UserService& m_user;
    Logging::ILogger& m_logger;
};

}
