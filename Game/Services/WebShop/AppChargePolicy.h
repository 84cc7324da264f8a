#pragma once

#include <chrono>

#include "Game/Services/Configuration/Sections/Economy.h"

namespace Game::Services::WebShop {

// How patiently the web shop is asked, as the configuration says. What makes no sense there is as below.
struct AppChargePolicy {
    int32_t maxReconcilePasses = 3;
    std::vector<int32_t> confirmationDelaysSeconds{5, 10, 15};
    float confirmationJitter = 0.25f;
    std::chrono::minutes unacknowledgedMarkerTtl{30};
    std::chrono::minutes acknowledgedMarkerTtl{2880};
    int32_t focusIntervalSeconds = 90;
    int32_t acknowledgedFocusIntervalSeconds = 600;
    int32_t initializationAttempts = 5;
    float initializationRetryDelaySeconds = 3;

    static AppChargePolicy From(const Configuration::AlternativePaymentTuningConfig& config);
};

}
