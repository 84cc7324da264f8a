/*
 * Holds the ad unit ids of each floor type, split by ad format and then by platform. Levels and
 * Control share a list of entries that is searched by platform number and may lack one, while the
 * dynamic types have a fixed member for each platform and so always resolve. A lookup starts with
 * a format accessor, such as Levels or Dynamic, and goes on to Of or For, which gives the keys.
 */
#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"

// The ids of the ad units for each FloorType. Some members call them keys.
namespace Velmora::Ads::Floor {

struct PlatformFloorKeys {
    // The default 0 matches neither number, so Of does not find an entry whose platform is not
    // set.
    int32_t platform = 0;                // 11: Android, 8: iOS
    std::vector<std::string> levelKeys;  // from the highest price to the lowest
    std::string controlFloorKey;
    RECORD(PlatformFloorKeys);
};

struct FloorSettings {
    std::vector<PlatformFloorKeys> platformFloorKeys;
    // Delays in milliseconds, in spite of the name. If no ad unit in `levelKeys` has an ad, all are tried again after
    // the next delay. The last entry is not used.
    std::vector<int32_t> retrySeconds;
    RECORD(FloorSettings);

    // Returns null if there is no entry for the platform. The pointer refers into
    // `platformFloorKeys`, so changing that vector can invalidate it.
    const PlatformFloorKeys* Of(const std::string& platform) const;
};

struct DynamicFloorPlatformKeys {
    std::vector<std::string> dynamicAdUnitKey;
    std::string defaultDynamicAdUnitKey;
    RECORD(DynamicFloorPlatformKeys);

    std::vector<std::string> GetAllIds() const;
};

struct DynamicV3FloorPlatformKeys {
    std::vector<std::string> dynamicV3AdUnitIds;
    std::string defaultDynamicV3AdUnitKey;
    std::vector<std::string> fallbackAdUnitIds;  // without a floor price
    std::string defaultFallbackAdUnitKey;
    RECORD(DynamicV3FloorPlatformKeys);

    // Includes the fallback ids, so parameters set for the returned ids also reach the fallback ad
    // units.
    std::vector<std::string> GetAllIds() const;
};

struct DynamicV4FloorPlatformKeys {
    std::vector<std::string> dynamicV4AdUnitIds;
    std::string defaultDynamicV4AdUnitKey;
    RECORD(DynamicV4FloorPlatformKeys);

    std::vector<std::string> GetAllIds() const;
};

// `Keys` needs a GetAllIds() method, because ApplovinFloorSettings::GetAllIds calls it on the
// result of For.
template <class Keys>
struct PlatformSettings {
    Keys androidPlatformKeys;
    Keys iosPlatformKeys;
    RECORD(PlatformSettings);

    // Returns a reference into this object, so callers need no null check as with Of. Any name but
    // "ios" gets the Android keys.
    const Keys& For(const std::string& platform) const { return platform == "ios" ? iosPlatformKeys : androidPlatformKeys; }
};
using DynamicFloorSettings = PlatformSettings<DynamicFloorPlatformKeys>;
using DynamicV3FloorSettings = PlatformSettings<DynamicV3FloorPlatformKeys>;
using DynamicV4FloorSettings = PlatformSettings<DynamicV4FloorPlatformKeys>;

struct DynamicV4FloorApiSettings {
    std::string dynamicAdFloorV4FloorRoute = "/api/ad-floor/v4/get";
    std::string dynamicAdFloorV4SessionRoute = "/api/ad-floor/v4/session";
    std::string dynamicAdFloorV4AdLoadedRoute = "/api/ad-floor/v4/loaded";
    std::string dynamicAdFloorV4AdImpressionRoute = "/api/ad-floor/v4/impression";
    RECORD(DynamicV4FloorApiSettings);
};

struct ApplovinFloorSettings {
    // While this is false, ApplovinFloorService uses NoFloor for both formats, whatever the config
    // asks for.
    bool enableFloorLogic = false;
    FloorSettings interstitialFloorSettings;
    FloorSettings rewardedFloorSettings;
    std::string apiRoute;  // for Dynamic and DynamicV3
    DynamicFloorSettings interstitialDynamicFloorSettings;
    DynamicFloorSettings rewardedDynamicFloorSettings;
    DynamicV3FloorSettings interstitialDynamicV3FloorSettings;
    DynamicV3FloorSettings rewardedDynamicV3FloorSettings;
    DynamicV4FloorSettings interstitialDynamicV4FloorSettings;
    DynamicV4FloorSettings rewardedDynamicV4FloorSettings;
    DynamicV4FloorApiSettings dynamicV4FloorApiSettings;
    RECORD(ApplovinFloorSettings);

    // For Levels and Control, `Levels(type).Of(platform)` must not be null. The other types have
    // no such condition.
    std::vector<std::string> GetAllIds(FloorType floorType, AdElementType type, const std::string& platform) const;

    // This and the next three accessors return the interstitial settings for any type but
    // Rewarded, Banner included.
    const FloorSettings& Levels(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedFloorSettings : interstitialFloorSettings;
    }
    const DynamicFloorSettings& Dynamic(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedDynamicFloorSettings : interstitialDynamicFloorSettings;
    }
    const DynamicV3FloorSettings& DynamicV3(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedDynamicV3FloorSettings : interstitialDynamicV3FloorSettings;
    }
    const DynamicV4FloorSettings& DynamicV4(AdElementType type) const {
        return type == AdElementType::Rewarded ? rewardedDynamicV4FloorSettings : interstitialDynamicV4FloorSettings;
    }
};

// Appends `defaultId` unless `ids` contains it.
std::vector<std::string> WithDefault(std::vector<std::string> ids, const std::string& defaultId);

}
