#pragma once

#include "Modules/Ads/Amazon/AmazonDependedNetwork.h"
#include "Modules/Ads/BaseAdsService.h"
#include "Modules/Ads/Floor/ApplovinFloorSettings.h"

namespace Velmora::Ads::Mediation {

struct NeftaSettings {
    std::string androidAppId;
    std::string iosAppId;
    RECORD(NeftaSettings);

    const std::string& GetAppId(const std::string& platform) const { return platform == "ios" ? iosAppId : androidAppId; }
};

// The ids of the ad units for one ad format. The backend can choose among them, but cannot add any.
struct PlatformID {
    std::vector<std::string> androidID;
    std::string androidDefaultUnitId;
    std::vector<std::string> iosID;
    std::string iosDefaultUnitId;
    RECORD(PlatformID);

    const std::vector<std::string>& GetId(const std::string& platform) const {
        return platform == "ios" ? iosID : androidID;
    }
    const std::string& GetDefaultId(const std::string& platform) const {
        return platform == "ios" ? iosDefaultUnitId : androidDefaultUnitId;
    }
    std::vector<std::string> GetAllIds(const std::string& platform) const {
        return Floor::WithDefault(GetId(platform), GetDefaultId(platform));
    }
};

enum class BannerPosition : int32_t { Top, Bottom };
ENUM_NAMES(BannerPosition, Top, Bottom)

struct AdElementUnitIdsSettings {
    PlatformID interstitialSettings;
    PlatformID rewardedSettings;
    PlatformID bannerSettings;
    BannerPosition bannerPosition = BannerPosition::Bottom;
    PlatformTypeConfig<DualTrackPlatformConfig> dualTrackSettings;
    RECORD(AdElementUnitIdsSettings);

    const PlatformID& Of(AdElementType type) const {
        return type == AdElementType::Rewarded       ? rewardedSettings
               : type == AdElementType::Interstitial ? interstitialSettings
                                                     : bannerSettings;
    }
};

struct AdNetworksSettings {
    AdsSettings ads;
    NeftaSettings nefta;
    AdElementUnitIdsSettings unitIds;
    Floor::ApplovinFloorSettings floors;
    Amazon::AmazonAdsSettings amazon;
    RECORD(AdNetworksSettings);
};

}
