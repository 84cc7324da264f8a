#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Frame/Frame.h"
#include "Engine/Records/Record.h"
#include "Engine/Web/Client.h"
#include "Platform/Device/UrlOpener.h"

// Opens payment pages in the browser and reports their results.
namespace Platform::WebShop {

enum class SdkEnvironment : int32_t { Sandbox, Production };
ENUM_NAMES(SdkEnvironment, Sandbox, Production)

// Identifies the shop. Must be set before `Init`.
struct AppchargeConfig {
    SdkEnvironment environment = SdkEnvironment::Sandbox;
    std::string checkoutPublicKey;
};

struct OrderItem {
    std::string name;
    std::string sku;
    int32_t amount = 0;
    RECORD(OrderItem);
};

struct OrderResponseModel {
    std::string offerSku;
    std::string offerName;
    std::string orderId;
    std::string purchaseId;
    int32_t price = 0;  // in the smallest unit of the currency, such as cents
    std::string currency;
    std::string customerCountry;
    std::vector<OrderItem> items;
    RECORD(OrderResponseModel);
};

struct ErrorMessage {
    int32_t code = 0;
    std::string message;
};

// Empty, because the game does not request price points.
struct PricePointsModel {};

// Receives the results of the shop, on any thread. `error` and `order` are null if the shop does not give them.
class ICheckoutPurchase {
public:
    virtual ~ICheckoutPurchase() = default;
    virtual void OnPurchaseSuccess(const OrderResponseModel* order) = 0;
    virtual void OnPurchaseFailed(const ErrorMessage* error, const OrderResponseModel* order) = 0;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(const ErrorMessage* error) = 0;
    virtual void OnPricePointsSuccess(const PricePointsModel* pricePoints) = 0;
    virtual void OnPricePointsFail(const ErrorMessage* error) = 0;
};

class PaymentLinksController {
public:
    virtual ~PaymentLinksController() = default;

    virtual void Init(const std::string& customerId, std::shared_ptr<ICheckoutPurchase> callback) = 0;
    // Throws if the page cannot be opened.
    virtual void OpenCheckout(const std::string& purchaseId, const std::string& url) = 0;
};

// Opens payment pages that report the state of their order at URL/result, as those of our own backend do. Asks for the
// state again and again until the order is no longer open. This is faster than waiting for the list of completed orders.
// Earlier pages are asked for less often, because players can still pay there.
class BrowserPaymentLinks : public PaymentLinksController {
public:
    BrowserPaymentLinks(const AppchargeConfig& config, UrlOpener& browser, Engine::Web::Client& client, Engine::Frame& frame)
        : m_config(config), m_browser(browser), m_client(client), m_frame(frame), m_openPages(frame.Errors()) {}

    void Init(const std::string& customerId, std::shared_ptr<ICheckoutPurchase> callback) override;
    void OpenCheckout(const std::string& purchaseId, const std::string& url) override;

private:
    Engine::Task<> Follow(std::string url);

    const AppchargeConfig& m_config;
    UrlOpener& m_browser;
    Engine::Web::Client& m_client;
    Engine::Frame& m_frame;
    std::shared_ptr<ICheckoutPurchase> m_callback;
    std::string m_latestPage;
    Engine::TaskScope m_openPages;
};

}
