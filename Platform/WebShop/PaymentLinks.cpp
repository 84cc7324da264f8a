#include "Platform/WebShop/PaymentLinks.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Records/RecordJson.h"

namespace Platform::WebShop {

RECORD_MEMBERS(OrderItem, "Platform.WebShop.OrderItem", name, sku, amount)
RECORD_MEMBERS(OrderResponseModel, "Platform.WebShop.OrderResponseModel", offerSku, offerName, orderId, purchaseId, price,
               currency, customerCountry, items)

namespace {

struct CheckoutStatus {
    std::string status;
    RECORD(CheckoutStatus);
};
RECORD_MEMBERS(CheckoutStatus, "Platform.WebShop.CheckoutStatus", status)

}

void BrowserPaymentLinks::Init(const std::string& customerId, std::shared_ptr<ICheckoutPurchase> callback) {
    m_callback = std::move(callback);
    if (m_config.checkoutPublicKey.empty() || customerId.empty()) {
        const ErrorMessage error{1, "the shop needs a public key and a customer id"};
        m_callback->OnInitializeFailed(&error);
    } else {
        m_callback->OnInitialized();
    }
}

void BrowserPaymentLinks::OpenCheckout(const std::string&, const std::string& url) {
    if (!m_browser.Open(url)) throw std::runtime_error("cannot open a browser");
    m_latestPage = url;
    m_openPages.Run(Follow(url));
}

Engine::Task<> BrowserPaymentLinks::Follow(std::string url) {
    const double opened = m_frame.Time(Engine::TimeKind::Unscaled);
    while (true) {
        // Asks every second at first. The longer the page has been open, the longer the interval, up to 10 seconds. This
        // is also the interval for earlier pages, which the player may have left without paying.
        constexpr double LongestInterval = 10;
        const double minutes = (m_frame.Time(Engine::TimeKind::Unscaled) - opened) / 60;
        const double interval = url == m_latestPage ? std::clamp(minutes, 1.0, LongestInterval) : LongestInterval;
        co_await m_frame.Seconds(interval, {}, Engine::TimeKind::Unscaled);
        const auto answer = co_await m_client.Send({.url = url + "/result", .timeoutSeconds = 5});
        // The page no longer exists. If its order was paid, the shop's list of completed orders contains it.
        if (answer.status == 404) co_return;
        const auto order = Engine::FromJson<OrderResponseModel>(answer.body);
        const std::string status = Engine::FromJson<CheckoutStatus>(answer.body).value_or(CheckoutStatus()).status;
        if (answer.outcome != Engine::Web::Outcome::Success || !order || status == "initiate") continue;
        if (status == "success") {
            m_callback->OnPurchaseSuccess(&*order);
        } else {
            const ErrorMessage error{2, status};
            m_callback->OnPurchaseFailed(&error, &*order);
        }
        co_return;
    }
}

}
