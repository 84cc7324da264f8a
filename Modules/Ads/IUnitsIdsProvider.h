#pragma once

#include <optional>

#include "Modules/Ads/AdsUnitIdsConfig.h"

namespace Velmora::Ads {

// Two places for a format, of which the optimiser makes use as it likes.
struct OptimizedUnitIds {
    std::string dynamicId;
    std::string fallbackId;
};

// Knows the place from which each format is loaded, for each way of finding prices.
class IUnitsIdsProvider {
public:
    virtual ~IUnitsIdsProvider() = default;

    // Whether any of them is used from now on.
    virtual bool TryApply(const AdsUnitIdsConfig& config) = 0;

    virtual std::string GetNoFloorInterstitialUnitId() const = 0;
    virtual std::string GetDynamicInterstitialDynamicUnitId() const = 0;
    virtual std::string GetDynamicRewardedDynamicUnitId() const = 0;
    virtual std::string GetNoFloorRewardUnitId() const = 0;
    virtual std::string GetBannerUnitId() const = 0;
    virtual std::string GetDynamicV3InterstitialDynamicAdUnitId() const = 0;
    virtual std::string GetDynamicV3RewardedDynamicAdUnitId() const = 0;
    virtual std::string GetDynamicV3InterstitialFallbackAdUnitId() const = 0;
    virtual std::string GetDynamicV3RewardedFallbackAdUnitId() const = 0;
    virtual std::string GetDynamicV4InterstitialDynamicAdUnitId() const = 0;
    virtual std::string GetDynamicV4RewardedDynamicAdUnitId() const = 0;

    // None if there is no pair.
    virtual std::optional<OptimizedUnitIds> TryGetOptimizedInterstitialUnitIds() const { return std::nullopt; }
    virtual std::optional<OptimizedUnitIds> TryGetOptimizedRewardedUnitIds() const { return std::nullopt; }
};

}
