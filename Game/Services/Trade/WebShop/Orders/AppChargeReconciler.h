#pragma once

#include <random>

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePendingCheckout.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeRewardGranter.h"

namespace Game::Services::WebShop::inline Orders {

using Velmora::AdditionalPayment::OrderData;
using Velmora::AdditionalPayment::PaymentStatus;

// Whether the player sees the rewards of a payment. `Silent` shows them only if a checkout is pending,
// `SilentAtStartup` never does.
enum class AppChargeReconcileMode : int32_t { WithRewardScreens, Silent, SilentAtStartup };
ENUM_NAMES(AppChargeReconcileMode, WithRewardScreens, Silent, SilentAtStartup)

enum class AppChargeReconcileOutcome : int32_t { Granted, NoChanges, PendingOnServer, Rejected, RequestFailed };
ENUM_NAMES(AppChargeReconcileOutcome, Granted, NoChanges, PendingOnServer, Rejected, RequestFailed)

// Whether the order belongs to the pending checkout `marker`.
bool IsPendingOrder(const AppChargePendingCheckoutSnapshot* marker, const OrderData& order);

bool IsPendingOnServer(PaymentStatus status);
bool IsFinalNegative(PaymentStatus status);

// `random`, from 0 to 1, spreads the requests of many players.
int32_t GetConfirmationDelaySeconds(const AppChargePolicy& policy, int32_t attempt, float random);

// Requests the paid orders from the web shop and gives their rewards. If the result of the pending checkout is not
// known yet, repeats the request a few times.
class AppChargeReconciler : Engine::ServiceUser {
public:
    static constexpr int32_t NoConfirmationAttemptLimit = 0;

    using ServiceUser::ServiceUser;

    // Only one call runs at a time. A second call returns at once, and can make the running one repeat its request.
    Engine::Task<> ReconcileAsync(AppChargeReconcileMode mode, int32_t maxConfirmationAttempts = NoConfirmationAttemptLimit,
                                  Engine::CancellationToken token = {});
    // Lets one more call of ReconcileAsync wait for the result of the pending checkout. Call this when a checkout page
    // has opened or a payment was reported.
    void AllowConfirmationCascade() { m_isCascadeSpent = false; }
    // The last request has failed, so there may be paid orders that the game does not know.
    bool HasMissedAnswer() const { return m_hasMissedAnswer; }

private:
    static constexpr const char* LogKey = "AC | AppChargeReconciler";

    using Mode = AppChargeReconcileMode;
    using Outcome = AppChargeReconcileOutcome;

    Engine::Task<Outcome> ReconcilePassAsync(Mode mode, Engine::CancellationToken token);
    Engine::Task<> WaitForCheckoutConfirmationAsync(Mode mode, int32_t maxAttempts, Engine::CancellationToken token);
    Engine::Task<bool> TryGrant(const OrderData& order, std::optional<ProductsData>& offers, bool showRewardScreen);

    Velmora::AdditionalPayment::IAdditionalPaymentService& m_payments = Get();
    AppChargeOffersProvider& m_offers = Get();
    AppChargeRewardGranter& m_granter = Get();
    AppChargePendingCheckout& m_pendingCheckout = Get();
    const InternetReachability::IInternetReachabilityProvider& m_internet = Get();
    const AppChargePolicyProvider& m_policy = Get();
    Velmora::Logging::IGlobalLogger& m_logger = Get();

    std::minstd_rand m_random{std::random_device()()};
    bool m_isRunning = false;
    bool m_isCascadeSpent = false;
    bool m_hasMissedAnswer = false;
    std::optional<Mode> m_repeat;  // set if ReconcileAsync is called again while it runs
};

}
