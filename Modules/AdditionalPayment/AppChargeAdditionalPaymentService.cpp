#include "Modules/AdditionalPayment/AppChargeAdditionalPaymentService.h"

#include <algorithm>

#include "Engine/Events/DisposableAction.h"

namespace Velmora::AdditionalPayment {

using Engine::CancellationToken;
using Engine::Task;
using enum AdditionalPaymentInitializationState;

static constexpr const char* Tag = "[AppChargeAdditionalPaymentService]";
static constexpr const char* CallbackTag = "[AppChargeCheckoutPurchase]";

const ProductData* ProductsData::FindOffer(std::string_view offerId) const {
    const auto found = std::ranges::find(offers, offerId, &ProductData::offerId);
    return offerId.empty() || found == offers.end() ? nullptr : &*found;
}

void AppChargeCheckoutPurchase::GiveUpWaiting() {
    auto waiting = InProgress;
    m_state.compare_exchange_strong(waiting, Failed);
}

void AppChargeCheckoutPurchase::Disconnect() {
    const std::scoped_lock lock(m_mutex);
    m_listener = nullptr;
}

void AppChargeCheckoutPurchase::OnPurchaseSuccess(const OrderResponseModel* order) {
    NotifyListener(&IAdditionalPaymentListener::OnPaymentSuccess, order);
}

void AppChargeCheckoutPurchase::OnPurchaseFailed(const ErrorMessage* error, const OrderResponseModel* order) {
    LogError("OnPurchaseFailed", error);
    NotifyListener(&IAdditionalPaymentListener::OnPaymentFailed, order);
}

void AppChargeCheckoutPurchase::OnInitialized() { m_state = Initialized; }

void AppChargeCheckoutPurchase::OnInitializeFailed(const ErrorMessage* error) {
    LogError("OnInitializeFailed", error);
    m_state = Failed;
}

void AppChargeCheckoutPurchase::OnPricePointsFail(const ErrorMessage* error) { LogError("OnPricePointsFail", error); }

void AppChargeCheckoutPurchase::NotifyListener(void (IAdditionalPaymentListener::*outcome)(const ProductData&),
                                               const OrderResponseModel* order) {
    const std::scoped_lock lock(m_mutex);
    if (!m_listener) return;
    ProductData product;
    if (order) {
        const auto cents = static_cast<float>(order->price);
        product = {order->offerSku, cents / 100, cents, order->currency, order->customerCountry, order->orderId};
    }
    m_logger.Information("{0} OfferId: {1}, Price: {2}, PriceInCent {3}, Country: {4} CurrencyCode {5}", Tag,
                         product.offerId, product.price, product.priceInCents, product.countryCode, product.currencyCode);
    try {
        (m_listener->*outcome)(product);
    } catch (const std::exception& error) {
        m_logger.Error(error, "{0} Exception occurred while notifying listener.", Tag);
    }
}

void AppChargeCheckoutPurchase::LogError(std::string_view callback, const ErrorMessage* error) {
    const std::scoped_lock lock(m_mutex);
    if (!m_listener) return;
    if (error) {
        m_logger.Error("{0} {1} code {2}, message {3}", CallbackTag, callback, error->code, error->message);
    } else {
        m_logger.Error("{0} {1} error == null", CallbackTag, callback);
    }
}

AppChargeAdditionalPaymentService::AppChargeAdditionalPaymentService(const AppChargeMediationSettings& settings,
                                                                     Http::AuthorizedHttpRequestService& http,
                                                                     const Http::AuthorizedRequestBuilder& builder,
                                                                     const User::UserService& user,
                                                                     Platform::WebShop::PaymentLinksController& paymentLinks,
                                                                     IAdditionalPaymentListener& listener,
                                                                     Engine::Frame& frame, Logging::ILogger& logger)
    : m_api(settings, http, builder, user, logger), m_backendUrl(builder.ServerUrl()), m_paymentLinks(paymentLinks),
      m_frame(frame), m_logger(logger), m_checkoutPurchase(std::make_shared<AppChargeCheckoutPurchase>(listener, logger)) {}

Task<> AppChargeAdditionalPaymentService::InitializeAsync(AdditionalPaymentConfig config, CancellationToken token) {
    AppChargeCheckoutPurchase& shop = *m_checkoutPurchase;
    if (shop.State() == Initialized) co_return m_logger.Information("{0} Modules was Initialized", Tag);
    if (shop.State() == InProgress) {
        m_logger.Information("{0} Modules in progress", Tag);
    } else {
        shop.SetState(InProgress);
        m_logger.Information("{0} initialization started", Tag);
        try {
            m_paymentLinks.Init(config.userId, m_checkoutPurchase);
        } catch (const std::exception& error) {
            shop.SetState(Failed);
            m_logger.Error("{0} initialization failed: exception {1}", Tag, error.what());
        }
    }
    try {
        co_await m_frame.Until([&shop] { return shop.State() == Initialized || shop.State() == Failed; }, std::move(token));
    } catch (const Engine::Cancelled&) {
        shop.GiveUpWaiting();
        m_logger.Warning("{0} initialization wait cancelled", Tag);
    }
}

Task<CheckoutData> AppChargeAdditionalPaymentService::PurchaseAsync(std::string product, PurchaseInfo purchaseInfo,
                                                                    CancellationToken token) {
    if (*m_isCheckoutOpening) {
        m_logger.Warning("{0} Checkout Request failed, because another checkout is opening. OfferId: {1}", Tag, product);
        co_return CheckoutData();
    }
    if (PaymentInitializationState() != Initialized) {
        m_logger.Warning("{0} Checkout Request failed, because AppCharge is not initialized. OfferId {1}", Tag, product);
        co_return CheckoutData();
    }
    *m_isCheckoutOpening = true;
    const Engine::DisposableAction opened([isOpening = m_isCheckoutOpening] { *isOpening = false; });
    try {
        const auto checkout = co_await m_api.RequestCheckout(product, std::move(purchaseInfo), std::move(token));
        m_logger.Information("{0} checkout response received. RequestOfferId: {1}", Tag, product);
        if (checkout.storeIdentifier.empty() || checkout.parsedUrl.empty()) {
            m_logger.Warning(
                "{0} PurchaseId or ParsedUrl is null or empty, checkout will not be opened. Id: {1}, OfferId: {2}", Tag,
                checkout.id, checkout.product);
        } else if (!IsSafeAddress(checkout.parsedUrl)) {
            m_logger.Error("{0} Checkout will not be opened, its address is not safe. Id: {1}", Tag, checkout.id);
        } else {
            m_paymentLinks.OpenCheckout(checkout.storeIdentifier, checkout.parsedUrl);
            m_logger.Information("{0} checkout opened. PurchaseId: {1}", Tag, checkout.storeIdentifier);
            co_return CheckoutData{checkout.id, checkout.product, CheckoutStatus::Opened};
        }
    } catch (const Engine::Cancelled&) {
        m_logger.Warning("{0} Checkout Request cancelled. OfferId: {1}", Tag, product);
    } catch (const std::exception& error) {
        m_logger.Error("{0} Open Checkout failed: exception {1}", Tag, error.what());
    }
    co_return CheckoutData();
}

bool AppChargeAdditionalPaymentService::IsSafeAddress(const std::string& url) const {
    const bool isBackendHere =
        m_backendUrl.starts_with("http://127.0.0.1:") || m_backendUrl.starts_with("http://localhost:");
    return url.starts_with("https://") || (isBackendHere && url.starts_with(m_backendUrl + "/"));
}

}
