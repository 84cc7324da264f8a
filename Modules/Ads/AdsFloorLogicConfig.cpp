/*
 * Lists the fields of the dynamic floor configs for the record system, each under a fixed type
 * name.
 */
#include "Modules/Ads/AdsFloorLogicConfig.h"

namespace Velmora::Ads {

RECORD_MEMBERS(DynamicAdUnitConfig, "Velmora.Ads.DynamicAdUnitConfig", excludedNetworks, exponentialDelays,
               revenueMultiplier, impTryThreshold, dynamicV4RequestExponentialDelays)
RECORD_MEMBERS(DynamicConfig, "Velmora.Ads.DynamicConfig", interstitial, rewarded)

}
