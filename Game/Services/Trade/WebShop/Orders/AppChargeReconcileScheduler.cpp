#include "Game/Services/Trade/WebShop/Orders/AppChargeReconcileScheduler.h"

namespace Game::Services::WebShop::inline Orders {

bool AppChargeFocusReconcileGate::TryEnter(double nowSeconds) {
    auto& pending = Get<AppChargePendingCheckout>();
    const bool mayHavePaid = pending.HasPending() || Get<AppChargeReconciler>().HasMissedAnswer();
    if (!mayHavePaid || !Get<AppChargeAvailabilityService>().IsAvailableNow()) return false;
    const AppChargePolicy policy = Get<AppChargePolicyProvider>().Current();
    const int32_t interval =
        pending.ServerAcknowledged() ? policy.acknowledgedFocusIntervalSeconds : policy.focusIntervalSeconds;
    if (m_lastEntered && nowSeconds - *m_lastEntered < interval) return false;
    m_lastEntered = nowSeconds;
    return true;
}

AppChargeReconcileScheduler::AppChargeReconcileScheduler(Engine::Container& services)
    : ServiceUser(services), m_running(Get<Engine::Frame>().Errors()) {
    auto& payments = Get<AppChargePaymentListener>();
    m_paymentSucceeded =
        payments.PaymentSucceeded.Subscribe([this](const ProductData& product) { OnPaymentSucceeded(product); });
    m_paymentFailed = payments.PaymentFailed.Subscribe([this](const ProductData& product) { OnPaymentFailed(product); });
}

void AppChargeReconcileScheduler::StartTracking() {
    if (m_listening) return;
    m_listening = Get<Velmora::Lifecycle::ApplicationEventsInvoker>().AddListener(
        *this, Velmora::Lifecycle::ListenerPriorityLevel::High);
}

Engine::Task<> AppChargeReconcileScheduler::OnFocus(bool hasFocus) {
    if (!hasFocus || !m_focusGate.TryEnter(Get<Engine::Frame>().Clock().SecondsSinceBoot())) co_return;
    const bool hasPaid = m_pendingCheckout.CheckoutSucceeded();
    Start(AppChargeReconcileMode::Silent,
          hasPaid ? AppChargeReconciler::NoConfirmationAttemptLimit : SingleConfirmationAttempt);
}

// Returns an id for the payment, so that repeated callbacks can be skipped.
std::string AppChargeReconcileScheduler::Identify(const ProductData& product) {
    const auto* pending = m_pendingCheckout.Pending();
    return product.orderId.empty() && pending ? std::to_string(pending->checkoutId) : product.orderId;
}

void AppChargeReconcileScheduler::OnPaymentSucceeded(const ProductData& product) {
    const std::string payment = Identify(product);
    if (!payment.empty() && std::exchange(m_handledSuccess, payment) == payment) {
        m_logger.Information("IAP | {0} | Repeated payment succeeded callback for checkout {1} skipped", LogKey, payment);
        return;
    }
    const std::string& resolved = m_pendingCheckout.ResolvedOfferId();
    if (payment.empty() && !resolved.empty() && (product.offerId.empty() || product.offerId == resolved)) {
        m_logger.Information(
            "IAP | {0} | Payment succeeded callback for offerId '{1}' skipped - the purchase has already been "
            "resolved",
            LogKey, product.offerId);
        return;
    }
    m_pendingCheckout.MarkPaymentSucceeded();
    m_reconciler.AllowConfirmationCascade();
    m_logger.Information("IAP | {0} | Payment succeeded callback for offerId '{1}', reconciling", LogKey, product.offerId);
    Start(AppChargeReconcileMode::WithRewardScreens, AppChargeReconciler::NoConfirmationAttemptLimit);
}

void AppChargeReconcileScheduler::OnPaymentFailed(const ProductData& product) {
    if (m_pendingCheckout.CheckoutSucceeded()) {
        m_logger.Information(
            "IAP | {0} | Payment failed callback for offerId '{1}' ignored - the checkout has already reported "
            "success",
            LogKey, product.offerId);
        return;
    }
    Get<AppChargePurchaseReporter>().ReportFailed(product);
    const bool isPending = m_pendingCheckout.HasPending();
    m_logger.Information("IAP | {0} | Payment failed callback for offerId '{1}', awaiting checkout: {2}", LogKey,
                         product.offerId, isPending);
    if (!isPending) return;
    const std::string payment = Identify(product);
    if (std::exchange(m_handledFailure, payment) == payment) {
        m_logger.Information("IAP | {0} | Repeated payment failed callback for checkout {1} skipped", LogKey, payment);
        return;
    }
    Start(AppChargeReconcileMode::WithRewardScreens, SingleConfirmationAttempt);
}

void AppChargeReconcileScheduler::Start(AppChargeReconcileMode mode, int32_t maxConfirmationAttempts) {
    m_running.Run(m_reconciler.ReconcileAsync(mode, maxConfirmationAttempts));
}

}
