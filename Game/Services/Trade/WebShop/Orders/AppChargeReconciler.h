#pragma once

#include <random>

#include "Game/Services/Foundation/InternetReachability/IInternetReachabilityProvider.h"
#include "Game/Services/Trade/WebShop/AppChargeOffers.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargePendingCheckout.h"
#include "Game/Services/Trade/WebShop/Orders/AppChargeRewardGranter.h"

namespace Game::Services::WebShop::inline Orders {

using Velmora::AdditionalPayment::OrderData;
using Velmora::AdditionalPayment::PaymentStatus;

// Whether the player sees what a payment has brought. `Silent` shows it if the player may have come back from paying.
enum class AppChargeReconcileMode : int32_t { WithRewardScreens, Silent, SilentAtStartup };
ENUM_NAMES(AppChargeReconcileMode, WithRewardScreens, Silent, SilentAtStartup)

enum class AppChargeReconcileOutcome : int32_t { Granted, NoChanges, PendingOnServer, Rejected, RequestFailed };
ENUM_NAMES(AppChargeReconcileOutcome, Granted, NoChanges, PendingOnServer, Rejected, RequestFailed)

// Whether an order belongs to the page that was opened last. Clocks may differ by five minutes.
bool IsPendingOrder(const AppChargePendingCheckoutSnapshot* marker, const OrderData& order);

// Whether the money is still on its way, and whether it will never come.
bool IsPendingOnServer(PaymentStatus status);
bool IsFinalNegative(PaymentStatus status);

// How long to wait before the shop is asked again for a payment. `random`, from 0 to 1, keeps players from asking all at once.
int32_t GetConfirmationDelaySeconds(const AppChargePolicy& policy, int32_t attempt, float random);

// Asks the shop what was paid for, and gives it. After the player has opened a page it asks some times more, until it knows how
// that ended.
class AppChargeReconciler : Engine::ServiceUser {
public:
    static constexpr int32_t NoConfirmationAttemptLimit = 0;

    using ServiceUser::ServiceUser;

    // One runs at a time. Whoever asks meanwhile has it look once more, and does not wait for that.
    Engine::Task<> ReconcileAsync(AppChargeReconcileMode mode, int32_t maxConfirmationAttempts = NoConfirmationAttemptLimit,
                                  Engine::CancellationToken token = {});
    // The next time that nothing is found, the shop may be asked some times more.
    void AllowConfirmationCascade() { m_isCascadeSpent = false; }
    // The shop did not answer when it was asked last, so there may be something that was paid for.
    bool HasMissedAnswer() const { return m_hasMissedAnswer; }

private:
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
    std::optional<Mode> m_repeat;  // asked for while one was running
};

}
