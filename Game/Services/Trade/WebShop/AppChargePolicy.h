#pragma once

#include <chrono>

#include "Engine/Composition/ServiceUser.h"

namespace Game::Services::Configuration {
struct AlternativePaymentTuningConfig;
}

namespace Game::Services::WebShop {

// Timeouts and retries for the web shop. Values in the configuration that are too low are replaced with these defaults,
// and values that are too high are limited.
struct AppChargePolicy {
    int32_t maxReconcilePasses = 3;
    std::vector<int32_t> confirmationDelaysSeconds{5, 10, 15};
    float confirmationJitter = 0.25f;
    // A checkout without a result is forgotten after this time. Acknowledged: the web shop has the order and waits for
    // the money.
    std::chrono::minutes unacknowledgedMarkerTtl{30};
    std::chrono::minutes acknowledgedMarkerTtl{2880};
    // Minimum time between two requests for paid orders when the player keeps returning to the game.
    int32_t focusIntervalSeconds = 90;
    int32_t acknowledgedFocusIntervalSeconds = 600;
    int32_t initializationAttempts = 5;
    float initializationRetryDelaySeconds = 3;

    static AppChargePolicy From(const Configuration::AlternativePaymentTuningConfig& config);
};

class AppChargePolicyProvider : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    AppChargePolicy Current() const { return AppChargePolicy::From(m_alternativePaymentTuning); }

private:
    const Configuration::AlternativePaymentTuningConfig& m_alternativePaymentTuning = Get();
};

}
