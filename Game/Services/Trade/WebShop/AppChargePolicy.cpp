#include "Game/Services/Trade/WebShop/AppChargePolicy.h"

#include <algorithm>

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"

namespace Game::Services::WebShop {

template <class T, class U>
static void Take(T& member, U value, U least, U most) {
    if (value >= least) member = T(std::min(value, most));
}

AppChargePolicy AppChargePolicy::From(const Configuration::AlternativePaymentTuningConfig& config) {
    static constexpr size_t MostDelays = 10;
    static constexpr float AboveNothing = std::numeric_limits<float>::denorm_min();

    AppChargePolicy policy;
    Take(policy.maxReconcilePasses, config.maxReconcilePasses, 1, 10);
    Take(policy.confirmationJitter, config.confirmationJitter, AboveNothing, 0.9f);
    Take(policy.unacknowledgedMarkerTtl, config.unacknowledgedMarkerTtlMinutes, 1, 10080);
    Take(policy.acknowledgedMarkerTtl, config.acknowledgedMarkerTtlMinutes, 1, 43200);
    Take(policy.focusIntervalSeconds, config.focusIntervalSeconds, 1, 86400);
    Take(policy.acknowledgedFocusIntervalSeconds, config.acknowledgedFocusIntervalSeconds, 1, 86400);
    Take(policy.initializationAttempts, config.initializationAttempts, 1, 20);
    Take(policy.initializationRetryDelaySeconds, config.initializationRetryDelaySeconds, AboveNothing, 60.0f);

    std::vector<int32_t> delays;
    for (const int32_t seconds : config.confirmationDelaysSeconds) {
        if (seconds >= 1 && delays.size() < MostDelays) delays.push_back(std::min(seconds, 600));
    }
    if (!delays.empty()) policy.confirmationDelaysSeconds = std::move(delays);
    return policy;
}

}
