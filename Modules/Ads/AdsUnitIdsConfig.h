/*
 * Holds lists of ad unit ids, sorted by floor logic, platform and ad format. A reader picks a
 * member of AdsUnitIdsConfig, calls For with the platform and then asks the result for the list of
 * a format. The accessors return references into the config, so it must outlive their use.
 */
#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdElementType.h"

// The ids of the ad units that the backend has chosen.
namespace Velmora::Ads {

struct DefaultPlatformConfig {
    std::vector<std::string> rewardedUnitIds;
    std::vector<std::string> interstitialUnitIds;
    std::vector<std::string> bannerUnitIds;
    RECORD(DefaultPlatformConfig);

    const std::vector<std::string>& Of(AdElementType type) const {
        return type == AdElementType::Rewarded       ? rewardedUnitIds
               : type == AdElementType::Interstitial ? interstitialUnitIds
                                                     : bannerUnitIds;
    }
};

struct DynamicPlatformConfig {
    std::vector<std::string> interstitialDynamicUnitIds;
    std::vector<std::string> rewardedDynamicUnitIds;
    RECORD(DynamicPlatformConfig);

    // There is no banner list here: a type other than Rewarded, Banner included, gets the
    // interstitial ids.
    const std::vector<std::string>& Of(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedDynamicUnitIds : interstitialDynamicUnitIds;
    }
};

// Interstitials and rewarded ads each have ad units with a floor price ("dynamic") and without one ("fallback").
struct DualTrackPlatformConfig {
    std::vector<std::string> interstitialDynamic;
    std::vector<std::string> interstitialFallback;
    std::vector<std::string> rewardedDynamic;
    std::vector<std::string> rewardedFallback;
    RECORD(DualTrackPlatformConfig);

    // Like Fallback below, this treats Banner as Interstitial.
    const std::vector<std::string>& Dynamic(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedDynamic : interstitialDynamic;
    }
    const std::vector<std::string>& Fallback(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedFallback : interstitialFallback;
    }
};
using DynamicV3PlatformConfig = DualTrackPlatformConfig;

template <class PlatformConfig>
struct PlatformTypeConfig {
    PlatformConfig androidPlatformConfig;
    PlatformConfig iosPlatformConfig;
    RECORD(PlatformTypeConfig);

    // The match is exact: "ios" gives the iOS config, while "iOS", "android" or an empty string
    // gives the Android one.
    const PlatformConfig& For(const std::string& platform) const {
        return platform == "ios" ? iosPlatformConfig : androidPlatformConfig;
    }
};

struct AdsUnitIdsConfig {
    PlatformTypeConfig<DefaultPlatformConfig> defaultTypeConfig;
    PlatformTypeConfig<DynamicPlatformConfig> dynamicTypeConfig;
    PlatformTypeConfig<DualTrackPlatformConfig> dualTrackTypeConfig;
    // V3 can carry ids with and without a floor price for each format, while V4 has a single list
    // per format.
    PlatformTypeConfig<DynamicV3PlatformConfig> dynamicV3TypeConfig;
    PlatformTypeConfig<DynamicPlatformConfig> dynamicV4TypeConfig;
    RECORD(AdsUnitIdsConfig);
};

}
