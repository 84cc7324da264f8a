#pragma once

#include <optional>

#include "Modules/Ads/AdElementType.h"
#include "Modules/Ads/AdsUnitIdsConfig.h"

namespace Velmora::Ads {

// The mediation loads each ad from an ad unit. The ad unit depends on the format of the ad and on how its floor price
// is chosen. FloorType::Levels and FloorType::Control have no entry here, because the game takes their ad units from
// ApplovinFloorSettings.
enum class AdUnit : uint8_t {
    NoFloor,
    Dynamic,
    DynamicV3,
    DynamicV3Fallback,  // for loads without a floor price
    DynamicV4,
    DualTrack,  // DualTrack and DualTrackFallback are used if Platform::NeftaSdk chooses the floor prices
    DualTrackFallback,
};

struct OptimizedUnitIds {
    std::string dynamicId;
    std::string fallbackId;
};

class IUnitsIdsProvider {
public:
    virtual ~IUnitsIdsProvider() = default;

    // Uses the ids that the backend has chosen, but only those that are shipped with the game. Returns false if there
    // are none.
    virtual bool TryApply(const AdsUnitIdsConfig& config) = 0;
    // Empty if the ad format has no such ad unit.
    virtual std::string GetUnitId(AdUnit unit, AdElementType type) const = 0;

    std::optional<OptimizedUnitIds> TryGetOptimizedUnitIds(AdElementType type) const {
        OptimizedUnitIds ids{GetUnitId(AdUnit::DualTrack, type), GetUnitId(AdUnit::DualTrackFallback, type)};
        if (ids.dynamicId.empty()) return std::nullopt;
        if (ids.fallbackId.empty()) ids.fallbackId = ids.dynamicId;
        return ids;
    }

    std::string GetBannerUnitId() const { return GetUnitId(AdUnit::NoFloor, Banner); }
    std::string GetNoFloorInterstitialUnitId() const { return GetUnitId(AdUnit::NoFloor, Interstitial); }
    std::string GetNoFloorRewardUnitId() const { return GetUnitId(AdUnit::NoFloor, Rewarded); }
    std::string GetDynamicInterstitialDynamicUnitId() const { return GetUnitId(AdUnit::Dynamic, Interstitial); }
    std::string GetDynamicRewardedDynamicUnitId() const { return GetUnitId(AdUnit::Dynamic, Rewarded); }
    std::string GetDynamicV3InterstitialDynamicAdUnitId() const { return GetUnitId(AdUnit::DynamicV3, Interstitial); }
    std::string GetDynamicV3RewardedDynamicAdUnitId() const { return GetUnitId(AdUnit::DynamicV3, Rewarded); }
    std::string GetDynamicV3InterstitialFallbackAdUnitId() const {
        return GetUnitId(AdUnit::DynamicV3Fallback, Interstitial);
    }
    std::string GetDynamicV3RewardedFallbackAdUnitId() const { return GetUnitId(AdUnit::DynamicV3Fallback, Rewarded); }
    std::string GetDynamicV4InterstitialDynamicAdUnitId() const { return GetUnitId(AdUnit::DynamicV4, Interstitial); }
    std::string GetDynamicV4RewardedDynamicAdUnitId() const { return GetUnitId(AdUnit::DynamicV4, Rewarded); }
    auto TryGetOptimizedInterstitialUnitIds() const { return TryGetOptimizedUnitIds(Interstitial); }
    auto TryGetOptimizedRewardedUnitIds() const { return TryGetOptimizedUnitIds(Rewarded); }

private:
    using enum AdElementType;
};

}
