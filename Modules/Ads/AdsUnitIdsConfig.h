#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"

// The places for advertisements by their ids in the network, for each way of finding prices.
namespace Velmora::Ads {

struct DefaultPlatformConfig {
    std::vector<std::string> rewardedUnitIds;
    std::vector<std::string> interstitialUnitIds;
    std::vector<std::string> bannerUnitIds;
    RECORD(DefaultPlatformConfig);
};

struct DynamicPlatformConfig {
    std::vector<std::string> interstitialDynamicUnitIds;
    std::vector<std::string> rewardedDynamicUnitIds;
    RECORD(DynamicPlatformConfig);
};

// Two ids for a format: one with a price, and one to fall back on.
struct DualTrackPlatformConfig {
    std::vector<std::string> interstitialDynamic;
    std::vector<std::string> interstitialFallback;
    std::vector<std::string> rewardedDynamic;
    std::vector<std::string> rewardedFallback;
    RECORD(DualTrackPlatformConfig);
};
using DynamicV3PlatformConfig = DualTrackPlatformConfig;

template <class PlatformConfig>
struct PlatformTypeConfig {
    PlatformConfig androidPlatformConfig;
    PlatformConfig iosPlatformConfig;
    RECORD(PlatformTypeConfig);

    // Every other platform is an Android.
    const PlatformConfig& For(const std::string& platform) const {
        return platform == "ios" ? iosPlatformConfig : androidPlatformConfig;
    }
};

struct AdsUnitIdsConfig {
    PlatformTypeConfig<DefaultPlatformConfig> defaultTypeConfig;
    PlatformTypeConfig<DynamicPlatformConfig> dynamicTypeConfig;
    PlatformTypeConfig<DualTrackPlatformConfig> dualTrackTypeConfig;
    PlatformTypeConfig<DynamicV3PlatformConfig> dynamicV3TypeConfig;
    PlatformTypeConfig<DynamicPlatformConfig> dynamicV4TypeConfig;
    RECORD(AdsUnitIdsConfig);
};

}
