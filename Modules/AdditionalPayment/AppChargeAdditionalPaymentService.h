#pragma once

#include <atomic>
#include <mutex>

#include "Modules/AdditionalPayment/AppChargeApiService.h"
#include "Platform/WebShop/PaymentLinks.h"

namespace Velmora::AdditionalPayment {

using Platform::WebShop::ErrorMessage;
using Platform::WebShop::OrderResponseModel;
using Platform::WebShop::PricePointsModel;

// Receives the callbacks of the web shop's pages, on any thread. The service and the PaymentLinksController share this
// object, because a page may still be open after the service was destroyed.
class AppChargeCheckoutPurchase final : public Platform::WebShop::ICheckoutPurchase {
public:
    AppChargeCheckoutPurchase(IAdditionalPaymentListener& listener, Logging::ILogger& logger)
        : m_listener(&listener), m_logger(logger) {}

    AdditionalPaymentInitializationState State() const { return m_state; }
    void SetState(AdditionalPaymentInitializationState state) { m_state = state; }
    void GiveUpWaiting();

    void Disconnect();

    void OnPurchaseSuccess(const OrderResponseModel* order) override;
    void OnPurchaseFailed(const ErrorMessage* error, const OrderResponseModel* order) override;
    void OnInitialized() override;
    void OnInitializeFailed(const ErrorMessage* error) override;
    void OnPricePointsSuccess(const PricePointsModel*) override {}
    void OnPricePointsFail(const ErrorMessage* error) override;

private:
    void NotifyListener(void (IAdditionalPaymentListener::*outcome)(const ProductData&), const OrderResponseModel* order);
    void LogError(std::string_view callback, const ErrorMessage* error);

    std::atomic<AdditionalPaymentInitializationState> m_state = AdditionalPaymentInitializationState::None;
    // Guards the members below. Recursive, because the listener may start a new payment, which may call back before the
    // listener returns.
    std::recursive_mutex m_mutex;
    IAdditionalPaymentListener* m_listener;
    Logging::ILogger& m_logger;
};

class AppChargeAdditionalPaymentService : public IAdditionalPaymentService {
public:
    AppChargeAdditionalPaymentService(const AppChargeMediationSettings& settings, Http::AuthorizedHttpRequestService& http,
                                      const Http::AuthorizedRequestBuilder& builder, const User::UserService& user,
                                      Platform::WebShop::PaymentLinksController& paymentLinks,
                                      IAdditionalPaymentListener& listener, Engine::Frame& frame, Logging::ILogger& logger);
    ~AppChargeAdditionalPaymentService() override { m_checkoutPurchase->Disconnect(); }

    AdditionalPaymentInitializationState PaymentInitializationState() const override { return m_checkoutPurchase->State(); }
    Engine::Task<> InitializeAsync(AdditionalPaymentConfig config, Engine::CancellationToken token) override;
    Engine::Task<CheckoutData> PurchaseAsync(std::string product, PurchaseInfo purchaseInfo,
                                             Engine::CancellationToken token) override;

    Engine::Task<OrdersData> CompletedTransactionAsync(Engine::CancellationToken token,
                                                       std::vector<int64_t> given) override {
        return m_api.RequestCompletedTransaction(std::move(token), std::move(given));
    }
    Engine::Task<OrdersData> NonCompletedTransactionAsync(Engine::CancellationToken token) override {
        return m_api.RequestNonCompletedTransaction(std::move(token));
    }
    Engine::Task<ProductsData> AllProductsAsync(Engine::CancellationToken token) override {
        return m_api.RequestAllProducts(std::move(token));
    }

private:
    bool IsSafeAddress(const std::string& url) const;

    AppChargeApiService m_api;
    const std::string m_backendUrl;
    Platform::WebShop::PaymentLinksController& m_paymentLinks;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    const std::shared_ptr<AppChargeCheckoutPurchase> m_checkoutPurchase;
    const std::shared_ptr<bool> m_isCheckoutOpening = std::make_shared<bool>(false);
};

class NullAdditionalPaymentListener : public IAdditionalPaymentListener {
public:
    explicit NullAdditionalPaymentListener(Logging::ILogger& logger) : m_logger(logger) {}
    void OnPaymentSuccess(const ProductData&) override { m_logger.Information("{0} OnPaymentSuccess", Tag); }
    void OnPaymentFailed(const ProductData&) override { m_logger.Information("{0} OnPaymentFailed", Tag); }

private:
    static constexpr const char* Tag = "[NullAdditionalPaymentListener]";
    Logging::ILogger& m_logger;
};

}
