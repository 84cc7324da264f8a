#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdElementType.h"

namespace Velmora::Ads {

// How the lowest price is found for which an advertisement may be shown.
enum class FloorType : int32_t {
    NoFloor,    // any price will do
    Levels,     // a ladder of prices, tried from the top
    Control,    // a place of its own, for comparison
    Dynamic,    // the backend names it
    DynamicV3,  // it may also say that any will do
    DynamicV4,  // and it is told what came of it
};
ENUM_NAMES(FloorType, NoFloor, Levels, Control, Dynamic, DynamicV3, DynamicV4)

struct DynamicAdUnitConfig {
    std::vector<std::string> excludedNetworks;
    std::vector<int32_t> exponentialDelays;  // seconds between attempts
    float revenueMultiplier = 0.1f;          // of the last advertisement's revenue, when the backend names no price
    int32_t impTryThreshold = 2;             // attempts in vain before the waits begin
    std::vector<int32_t> dynamicV4RequestExponentialDelays;
    RECORD(DynamicAdUnitConfig);

    // For a thousand showings.
    double EcmpRevenueMultiplier() const { return static_cast<double>(revenueMultiplier * 1000); }
};

struct DynamicConfig {
    DynamicAdUnitConfig interstitial;
    DynamicAdUnitConfig rewarded;
    RECORD(DynamicConfig);

    const DynamicAdUnitConfig& Of(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewarded : interstitial;
    }
};

struct AdsFloorLogicConfig {
    bool activateFloorLogic = false;
    FloorType interstitialFloorType = FloorType::NoFloor;
    FloorType rewardedFloorType = FloorType::NoFloor;
    DynamicConfig dynamic;
    std::string configHash;  // of the whole configuration; the backend is told it
    std::string currentApplicationLocale = "en";
    bool enableMediationOptimization = false;  // the optimiser finds the prices, and nobody else
};

}
