#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdElementType.h"

namespace Velmora::Ads {

// How the floor price of an ad is chosen. The floor price is the lowest price that the mediation accepts for the ad.
enum class FloorType : int32_t {
    NoFloor,
    Levels,     // a list of floor prices, tried from the highest to the lowest
    Control,    // like NoFloor, but with an ad unit of its own, for comparison
    Dynamic,    // the backend sends the floor price
    DynamicV3,  // like Dynamic, but the backend may also allow ads without a floor price
    DynamicV4,  // like Dynamic, and the backend gets reports of loaded and shown ads
};
ENUM_NAMES(FloorType, NoFloor, Levels, Control, Dynamic, DynamicV3, DynamicV4)

struct DynamicAdUnitConfig {
    std::vector<std::string> excludedNetworks;
    std::vector<int32_t> exponentialDelays;  // seconds before the next attempt if no network had an ad
    float revenueMultiplier = 0.1f;
    int32_t impTryThreshold = 2;                             // exponentialDelays start at this attempt, counted from 1
    std::vector<int32_t> dynamicV4RequestExponentialDelays;  // seconds before a failed request is repeated
    RECORD(DynamicAdUnitConfig);

    // If the backend sends no floor price, the game uses the revenue of the last ad multiplied by this. Revenue is for
    // one ad, a floor price is for a thousand.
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
    std::string configHash;  // hash of the whole remote configuration; sent to the backend
    std::string currentApplicationLocale = "en";
    bool enableMediationOptimization = false;  // floor prices are chosen by Platform::NeftaSdk instead
};

}
