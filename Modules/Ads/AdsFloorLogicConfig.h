#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdElementType.h"

namespace Velmora::Ads {

// How the floor price is found, which is the lowest price for which an ad is loaded.
enum class FloorType : int32_t {
    NoFloor,    // any price
    Levels,     // a list of prices, tried from the highest to the lowest
    Control,    // any price, from an ad unit of its own, for comparison
    Dynamic,    // the backend names the price
    DynamicV3,  // the backend may also allow any price
    DynamicV4,  // the backend also gets reports of loaded and shown ads
};
ENUM_NAMES(FloorType, NoFloor, Levels, Control, Dynamic, DynamicV3, DynamicV4)

struct DynamicAdUnitConfig {
    std::vector<std::string> excludedNetworks;
    std::vector<int32_t> exponentialDelays;  // seconds between attempts
    float revenueMultiplier = 0.1f;          // the price as a part of the last ad's revenue, if the backend names none
    int32_t impTryThreshold = 2;             // failed attempts before the delays begin
    std::vector<int32_t> dynamicV4RequestExponentialDelays;
    RECORD(DynamicAdUnitConfig);

    // `revenueMultiplier` for a thousand impressions.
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
    std::string configHash;  // of the whole configuration, for the backend
    std::string currentApplicationLocale = "en";
    bool enableMediationOptimization = false;  // the optimiser finds all prices
};

}
