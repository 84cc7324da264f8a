/*
 * Turns the stored floor settings into the list of ad unit ids for one floor type, ad format and
 * platform. ApplovinFloorSettings::GetAllIds picks the settings of the format, then the keys of
 * the platform, and lets the dynamic key types build their lists through WithDefault. The results
 * are copies, so changing them leaves the settings as they are.
 */
#include "Modules/Ads/Floor/ApplovinFloorSettings.h"

#include <algorithm>

namespace Velmora::Ads::Floor {

RECORD_MEMBERS(PlatformFloorKeys, "Velmora.Ads.Floor.PlatformFloorKeys", platform, levelKeys, controlFloorKey)
RECORD_MEMBERS(FloorSettings, "Velmora.Ads.Floor.FloorSettings", platformFloorKeys, retrySeconds)
RECORD_MEMBERS(DynamicFloorPlatformKeys, "Velmora.Ads.Floor.DynamicFloorPlatformKeys", dynamicAdUnitKey,
               defaultDynamicAdUnitKey)
RECORD_MEMBERS(DynamicV3FloorPlatformKeys, "Velmora.Ads.Floor.DynamicV3FloorPlatformKeys", dynamicV3AdUnitIds,
               defaultDynamicV3AdUnitKey, fallbackAdUnitIds, defaultFallbackAdUnitKey)
RECORD_MEMBERS(DynamicV4FloorPlatformKeys, "Velmora.Ads.Floor.DynamicV4FloorPlatformKeys", dynamicV4AdUnitIds,
               defaultDynamicV4AdUnitKey)
template <class Keys>
RECORD_MEMBERS(PlatformSettings<Keys>, "Velmora.Ads.Floor.PlatformSettings", androidPlatformKeys, iosPlatformKeys)
RECORD_MEMBERS(DynamicV4FloorApiSettings, "Velmora.Ads.Floor.DynamicV4FloorApiSettings", dynamicAdFloorV4FloorRoute,
               dynamicAdFloorV4SessionRoute, dynamicAdFloorV4AdLoadedRoute, dynamicAdFloorV4AdImpressionRoute)
RECORD_MEMBERS(ApplovinFloorSettings, "Velmora.Ads.Floor.ApplovinFloorSettings", enableFloorLogic, interstitialFloorSettings,
               rewardedFloorSettings, apiRoute, interstitialDynamicFloorSettings, rewardedDynamicFloorSettings,
               interstitialDynamicV3FloorSettings, rewardedDynamicV3FloorSettings, interstitialDynamicV4FloorSettings,
               rewardedDynamicV4FloorSettings, dynamicV4FloorApiSettings)

const PlatformFloorKeys* FloorSettings::Of(const std::string& platform) const {
    // Any name but "ios" maps to 11, so an unknown platform gets the Android entry. If two entries
    // have the same number, the first wins.
    const int32_t number = platform == "ios" ? 8 : 11;
    const auto keys = std::ranges::find(platformFloorKeys, number, &PlatformFloorKeys::platform);
    return keys == platformFloorKeys.end() ? nullptr : &*keys;
}

// For example, {"a", "b"} with the default "b" stays as it is, and with "c" it becomes {"a", "b",
// "c"}. Duplicates already in `ids` are kept.
std::vector<std::string> WithDefault(std::vector<std::string> ids, const std::string& defaultId) {
    if (std::ranges::find(ids, defaultId) == ids.end()) ids.push_back(defaultId);
    return ids;
}

std::vector<std::string> DynamicFloorPlatformKeys::GetAllIds() const {
    return WithDefault(dynamicAdUnitKey, defaultDynamicAdUnitKey);
}

// The fallback ids come first, then the dynamic ones. Each default is checked against the list
// built so far, but the dynamic ids are inserted unchecked: fallback {"f"} with default "g" and
// dynamic {"d"} with default "d" give {"f", "g", "d"}.
std::vector<std::string> DynamicV3FloorPlatformKeys::GetAllIds() const {
    std::vector<std::string> ids = WithDefault(fallbackAdUnitIds, defaultFallbackAdUnitKey);
    ids.insert(ids.end(), dynamicV3AdUnitIds.begin(), dynamicV3AdUnitIds.end());
    return WithDefault(std::move(ids), defaultDynamicV3AdUnitKey);
}

std::vector<std::string> DynamicV4FloorPlatformKeys::GetAllIds() const {
    return WithDefault(dynamicV4AdUnitIds, defaultDynamicV4AdUnitKey);
}

std::vector<std::string> ApplovinFloorSettings::GetAllIds(FloorType floorType, AdElementType type,
                                                          const std::string& platform) const {
    switch (floorType) {
        case FloorType::NoFloor:
            return {};
        // Levels and Control must not get here without an entry for the platform, as Of returns
        // null then. ApplovinFloorService::Choose ensures this by replacing both types with
        // NoFloor.
        case FloorType::Levels:
            return Levels(type).Of(platform)->levelKeys;
        case FloorType::Control:
            return {Levels(type).Of(platform)->controlFloorKey};
        case FloorType::Dynamic:
            return Dynamic(type).For(platform).GetAllIds();
        case FloorType::DynamicV3:
            return DynamicV3(type).For(platform).GetAllIds();
        case FloorType::DynamicV4:
            return DynamicV4(type).For(platform).GetAllIds();
    }
    // Reached when `floorType` matches no case, so a FloorType added without a case yields no ids.
    return {};
}

}
