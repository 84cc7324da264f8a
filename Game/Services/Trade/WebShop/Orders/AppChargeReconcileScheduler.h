#pragma once

#include "Game/Services/Trade/WebShop/Orders/AppChargePaymentListener.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeReconciler.h"
#include "Modules/Lifecycle/ApplicationEventsInvoker.h"

namespace Game::Services::WebShop::inline Orders {

// Limits the requests for paid orders when the player comes back to the game.
class AppChargeFocusReconcileGate : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    bool TryEnter(double nowSeconds);

private:
    std::optional<double> m_lastEntered;
};

// Asks the web shop for paid orders after the start, when the player comes back to the game, and when a checkout page
// reports the result of a payment.
class AppChargeReconcileScheduler : public Velmora::Lifecycle::IApplicationEventsListener, Engine::ServiceUser {
public:
    explicit AppChargeReconcileScheduler(Engine::Container& services);

    void StartTracking();
    void ReconcileOnStartup() { Start(AppChargeReconcileMode::SilentAtStartup, SingleConfirmationAttempt); }
    Engine::Task<> RequestAsync(AppChargeReconcileMode mode, Engine::CancellationToken token = {}) {
        return m_running.Join(
            m_reconciler.ReconcileAsync(mode, AppChargeReconciler::NoConfirmationAttemptLimit, std::move(token)));
    }

    Engine::Task<> OnFocus(bool hasFocus) override;

private:
    static constexpr const char* LogKey = "AC | AppChargeReconcileScheduler";
    static constexpr int32_t SingleConfirmationAttempt = 1;

    std::string Identify(const ProductData& product);
    void OnPaymentSucceeded(const ProductData& product);
    void OnPaymentFailed(const ProductData& product);
    void Start(AppChargeReconcileMode mode, int32_t maxConfirmationAttempts);

    AppChargeReconciler& m_reconciler = Get();
    AppChargePendingCheckout& m_pendingCheckout = Get();
    AppChargeFocusReconcileGate& m_focusGate = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();

    // The last payment that succeeded and the last one that failed, as returned by Identify.
    std::string m_handledSuccess;
    std::string m_handledFailure;
    Engine::Subscription m_paymentSucceeded;
    Engine::Subscription m_paymentFailed;
    std::optional<Engine::Subscription> m_listening;
    Engine::TaskScope m_running;
};

}
