#include "Game/Services/Trade/WebShop/Orders/AppChargeReconciler.h"

#include <cmath>

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::Services::WebShop::inline Orders {

using Engine::CancellationToken;
using Engine::Task;
using Velmora::AdditionalPayment::DataStatus;
using Velmora::AdditionalPayment::OrdersData;

// The web shop's times are in UTC if they contain no time zone.
static std::optional<Engine::UtcTime> ParseCreationTime(const std::string& text) {
    auto time = Time::ParseDateTime(text + "Z");
    if (!time) time = Time::ParseDateTime(text);
    return time ? std::optional(Engine::ToUtc(*time)) : std::nullopt;
}

bool IsPendingOrder(const AppChargePendingCheckoutSnapshot* marker, const OrderData& order) {
    static constexpr std::chrono::minutes ClockSkew(5);
    if (!marker || marker->offerId.empty() || order.product != marker->offerId) return false;
    const auto createdAt = ParseCreationTime(order.createdAt);
    const std::chrono::duration<int64_t, std::centi> openedAt(marker->openedAtCentiseconds);
    return !createdAt || createdAt->time_since_epoch() >= openedAt - ClockSkew;
}

bool IsPendingOnServer(PaymentStatus status) {
    return status == PaymentStatus::Initiate || status == PaymentStatus::Pending;
}

bool IsFinalNegative(PaymentStatus status) {
    return status == PaymentStatus::Failed || (status >= PaymentStatus::Canceled && status <= PaymentStatus::Revoked);
}

int32_t GetConfirmationDelaySeconds(const AppChargePolicy& policy, int32_t attempt, float random) {
    const auto& delays = policy.confirmationDelaysSeconds;
    const auto place = static_cast<size_t>(std::clamp(attempt, 0, static_cast<int32_t>(delays.size()) - 1));
    const float jitter = policy.confirmationJitter;
    const float factor = 1 - jitter + std::clamp(random, 0.0f, 1.0f) * 2 * jitter;
    return std::max(1, static_cast<int32_t>(std::lrint(factor * static_cast<float>(delays[place]))));
}

Task<> AppChargeReconciler::ReconcileAsync(Mode mode, int32_t maxConfirmationAttempts, CancellationToken token) {
    if (m_isRunning) {
        if (mode == Mode::WithRewardScreens || !m_repeat) m_repeat = mode;
        co_return;
    }
    m_isRunning = true;
    const Engine::DisposableAction ended([this] {
        m_isRunning = false;
        m_repeat.reset();
    });
    m_logger.Information("IAP | {0} | Reconcile started, mode: {1}, awaiting checkout: {2}", LogKey, Engine::NameOf(mode),
                         m_pendingCheckout.HasPending());
    const int32_t maxPasses = m_policy.Current().maxReconcilePasses;
    for (int32_t pass = 1;; ++pass) {
        m_repeat.reset();
        const Outcome outcome = co_await ReconcilePassAsync(mode, token);
        if (outcome == Outcome::RequestFailed) {
            m_logger.Warning(
                "IAP | {0} | Reconcile stopped - the request failed, retries are left to the next trigger to avoid "
                "piling up on a degraded server",
                LogKey);
            co_return;
        }
        if (outcome == Outcome::NoChanges && m_pendingCheckout.HasPending() && !m_isCascadeSpent) {
            m_isCascadeSpent = true;
            co_await WaitForCheckoutConfirmationAsync(mode, maxConfirmationAttempts, token);
            // WaitForCheckoutConfirmationAsync has already repeated the request. Another one is only needed if a
            // payment was reported meanwhile and its checkout is still pending.
            if (m_repeat != Mode::WithRewardScreens || !m_pendingCheckout.HasPending()) co_return;
        }
        if (!m_repeat) co_return;
        if (pass >= maxPasses) {
            m_logger.Warning(
                "IAP | {0} | Reconcile repeated {1} times and is still requested, leaving the rest to the next "
                "trigger",
                LogKey, pass);
            co_return;
        }
        mode = *m_repeat;
    }
}

Task<AppChargeReconcileOutcome> AppChargeReconciler::ReconcilePassAsync(Mode mode, CancellationToken token) {
    const bool showRewardScreens =
        mode == Mode::WithRewardScreens || (mode == Mode::Silent && m_pendingCheckout.HasPending());
    OrdersData orders;
    try {
        orders = co_await m_payments.CompletedTransactionAsync(token, m_granter.GivenOrders());
    } catch (const std::exception& error) {
        m_logger.Warning(error, "IAP | {0} | Transactions request threw an exception", LogKey);
    }
    m_hasMissedAnswer = orders.status != DataStatus::Success;
    if (m_hasMissedAnswer) {
        m_logger.Debug("IAP | {0} | Reconcile skipped - transactions request status: {1}", LogKey,
                       Engine::NameOf(orders.status));
        co_return Outcome::RequestFailed;
    }

    const auto* pending = m_pendingCheckout.Pending();
    const auto marker = pending ? std::optional(*pending) : std::nullopt;
    const int64_t checkoutId = marker ? marker->checkoutId : 0;
    // The player may have opened another checkout while the rewards were being saved. That one must stay pending.
    const auto clearMarker = [&] {
        const auto* current = m_pendingCheckout.Pending();
        if (!current || current->checkoutId == checkoutId) m_pendingCheckout.Clear();
    };
    std::optional<ProductsData> offers;
    bool isAnyGranted = false;
    bool isPendingGranted = false;
    bool isOnServer = false;
    bool isRejected = false;
    for (const OrderData& order : orders.orders) {
        const bool isPending = IsPendingOrder(marker ? &*marker : nullptr, order);
        if (order.paymentStatus == PaymentStatus::Success) {
            const bool isGranted = co_await TryGrant(order, offers, showRewardScreens);
            isAnyGranted |= isGranted;
            isPendingGranted |= isGranted && isPending;
        } else if (isPending && IsFinalNegative(order.paymentStatus)) {
            isRejected = true;
        } else if (isPending && IsPendingOnServer(order.paymentStatus)) {
            isOnServer = true;
        } else if (isPending) {
            m_logger.Warning(
                "IAP | {0} | Checkout {1} got an unrecognized payment status {2}, the marker is kept until it "
                "expires, the status needs a mapping",
                LogKey, checkoutId, static_cast<int32_t>(order.paymentStatus));
        }
    }

    if ((!marker && isAnyGranted) || isPendingGranted) {
        clearMarker();
        co_return Outcome::Granted;
    }
    if (isRejected) {
        m_logger.Information("IAP | {0} | Pending checkout {1} was rejected by the server, marker cleared", LogKey,
                             checkoutId);
        clearMarker();
        co_return Outcome::Rejected;
    }
    if (!isOnServer) co_return isAnyGranted ? Outcome::Granted : Outcome::NoChanges;
    m_pendingCheckout.MarkServerAcknowledged();
    m_logger.Information("IAP | {0} | Checkout {1} is still being processed by the payment provider", LogKey, checkoutId);
    co_return Outcome::PendingOnServer;
}

Task<bool> AppChargeReconciler::TryGrant(const OrderData& order, std::optional<ProductsData>& offers,
                                         bool showRewardScreen) {
    try {
        if (!offers) offers = co_await m_offers.GetOffersAsync();
        co_return co_await m_granter.TryGrantAsync(order, *offers, showRewardScreen);
    } catch (const std::exception& error) {
        m_logger.Error(error, "IAP | {0} | Granting tx '{1}' failed, continue with next", LogKey,
                       GetTransactionId(order.id));
        co_return false;
    }
}

Task<> AppChargeReconciler::WaitForCheckoutConfirmationAsync(Mode mode, int32_t maxAttempts, CancellationToken token) {
    const AppChargePolicy policy = m_policy.Current();
    const auto all = static_cast<int32_t>(policy.confirmationDelaysSeconds.size());
    const int32_t attempts = maxAttempts < 1 ? all : std::min(maxAttempts, all);
    int32_t waited = 0;
    for (int32_t attempt = 0; attempt < attempts; ++attempt) {
        if (!m_internet.IsReachable()) {
            m_logger.Information("IAP | {0} | Checkout confirmation postponed - no connection", LogKey);
            co_return;
        }
        const float random = std::uniform_real_distribution<float>(0, 1)(m_random);
        const int32_t seconds = GetConfirmationDelaySeconds(policy, attempt, random);
        waited += seconds;
        co_await Get<Engine::Frame>().Seconds(seconds, token, Engine::TimeKind::Unscaled);
        const Outcome outcome = co_await ReconcilePassAsync(
            mode == Mode::SilentAtStartup ? Mode::SilentAtStartup : Mode::WithRewardScreens, token);
        if (outcome != Outcome::NoChanges) {
            m_logger.Information("IAP | {0} | Checkout confirmation stopped - outcome: {1}", LogKey,
                                 Engine::NameOf(outcome));
            co_return;
        }
        m_logger.Debug("IAP | {0} | Waiting for the checkout to be confirmed, attempt {1}/{2}", LogKey, attempt + 1,
                       attempts);
    }
    m_logger.Warning(
        "IAP | {0} | Checkout was not confirmed in {1}s - the pending marker is kept, the reward will be granted "
        "on the next trigger",
        LogKey, waited);
}

}
