#pragma once

#include <chrono>

#include "Engine/Composition/ServiceUser.h"

namespace Game::Services::Configuration {
struct AlternativePaymentTuningConfig;
}

namespace Game::Services::WebShop {

// Timeouts and retries for the web shop. If a value in the configuration is too low, the default below applies. If it
// is too high, it is lowered to a maximum.
struct AppChargePolicy {
    int32_t maxReconcilePasses = 3;
    std::vector<int32_t> confirmationDelaysSeconds{5, 10, 15};
    float confirmationJitter = 0.25f;
    // A checkout without a result is forgotten after `unacknowledgedMarkerTtl`. If the web shop has the order and waits
    // for the money, `acknowledgedMarkerTtl` applies instead.
    std::chrono::minutes unacknowledgedMarkerTtl{30};
    std::chrono::minutes acknowledgedMarkerTtl{2880};
    // When the player returns, the game asks the web shop for paid orders, but not again within `focusIntervalSeconds`.
    // If the web shop has the order and waits for the money, `acknowledgedFocusIntervalSeconds` applies instead.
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
