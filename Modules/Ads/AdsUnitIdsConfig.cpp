/*
 * Lists the fields of the ad unit configs for the record system, from the id lists of one platform
 * up to the config that joins them all.
 */
#include "Modules/Ads/AdsUnitIdsConfig.h"

namespace Velmora::Ads {

RECORD_MEMBERS(DefaultPlatformConfig, "Velmora.Ads.DefaultPlatformConfig", rewardedUnitIds, interstitialUnitIds,
               bannerUnitIds)
RECORD_MEMBERS(DynamicPlatformConfig, "Velmora.Ads.DynamicPlatformConfig", interstitialDynamicUnitIds,
               rewardedDynamicUnitIds)
RECORD_MEMBERS(DualTrackPlatformConfig, "Velmora.Ads.DualTrackPlatformConfig", interstitialDynamic, interstitialFallback,
               rewardedDynamic, rewardedFallback)
template <class PlatformConfig>
RECORD_MEMBERS(PlatformTypeConfig<PlatformConfig>, "Velmora.Ads.PlatformTypeConfig", androidPlatformConfig,
               iosPlatformConfig)
template struct PlatformTypeConfig<DualTrackPlatformConfig>;  // MediationSettings.cpp uses it, too
// The V3 and V4 members reuse the dual-track and dynamic platform types, so they need no records
// of their own.
RECORD_MEMBERS(AdsUnitIdsConfig, "Velmora.Ads.AdsUnitIdsConfig", defaultTypeConfig, dynamicTypeConfig, dualTrackTypeConfig,
               dynamicV3TypeConfig, dynamicV4TypeConfig)

}
