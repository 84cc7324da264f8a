/*
 * Declares two providers that share one container of chosen ids. TryApply fills the lists from a
 * config, and the getters read them, with the settings as the second source. The Nefta provider
 * extends the Applovin one: it inherits its getters and constructor and replaces those that give
 * an empty id there.
 */
#pragma once

#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Modules/Logging/ILogger.h"

namespace Velmora::Ads::Mediation {

// The ids that the backend has chosen. As long as a list is empty, the usual one is used.
struct UnitIdsContainer {
    using Ids = std::vector<std::string>;
    // Each list is either empty or holds ids that also stand in the settings, in the order of the
    // settings. The getters use the first one.
    Ids defaultInterstitialUnitIds;
    Ids defaultRewardedUnitIds;
    Ids defaultBannerUnitIds;
    Ids dynamicInterstitialDynamicUnitIds;
    Ids dynamicRewardedDynamicUnitIds;
    Ids dynamicV3InterstitialDynamicAdUnitIds;
    Ids dynamicV3RewardedDynamicAdUnitIds;
    Ids dynamicV3InterstitialFallbackAdUnitIds;
    Ids dynamicV3RewardedFallbackAdUnitIds;
    Ids dynamicV4InterstitialDynamicAdUnitIds;
    Ids dynamicV4RewardedDynamicAdUnitIds;
    // The dual-track lists are read in pairs of dynamic and fallback, not one at a time like those
    // above.
    Ids dualTrackInterstitialDynamicUnitIds;
    Ids dualTrackInterstitialFallbackUnitIds;
    Ids dualTrackRewardedDynamicUnitIds;
    Ids dualTrackRewardedFallbackUnitIds;
};

// For the older ways to find prices, and without one.
class ApplovinUnitIdsProvider : public IUnitsIdsProvider {
public:
    // Keeps references to two parts of the settings, so the settings and the logger must outlive
    // the provider. The platform is copied.
    ApplovinUnitIdsProvider(const AdNetworksSettings& settings, const std::string& platform, Logging::ILogger& logger)
        : m_units(settings.unitIds), m_floors(settings.floors), m_platform(platform), m_logger(logger) {}

    bool TryApply(const AdsUnitIdsConfig& config) override;

    std::string GetNoFloorInterstitialUnitId() const override;
    std::string GetDynamicInterstitialDynamicUnitId() const override;
    std::string GetDynamicRewardedDynamicUnitId() const override;
    std::string GetNoFloorRewardUnitId() const override;
    std::string GetBannerUnitId() const override;
    // This class does not fill the V3 and V4 lists, so it answers with an empty id here and in the
    // five getters below.
    std::string GetDynamicV3InterstitialDynamicAdUnitId() const override { return {}; }
    std::string GetDynamicV3RewardedDynamicAdUnitId() const override { return {}; }
    std::string GetDynamicV3InterstitialFallbackAdUnitId() const override { return {}; }
    std::string GetDynamicV3RewardedFallbackAdUnitId() const override { return {}; }
    std::string GetDynamicV4InterstitialDynamicAdUnitId() const override { return {}; }
    std::string GetDynamicV4RewardedDynamicAdUnitId() const override { return {}; }

protected:
    using Ids = UnitIdsContainer::Ids;

    // Takes over those of `wanted` that are `allowed`, if there are any.
    bool TryUpdateIds(const char* label, const Ids& wanted, const Ids& allowed, Ids& ids);

    const AdElementUnitIdsSettings& m_units;
    const Floor::ApplovinFloorSettings& m_floors;
    const std::string m_platform;
    Logging::ILogger& m_logger;
    // Protected because the derived class writes its own lists into the same container.
    UnitIdsContainer m_ids;
};

// For all ways.
class NeftaUnitIdsProvider : public ApplovinUnitIdsProvider {
public:
    using ApplovinUnitIdsProvider::ApplovinUnitIdsProvider;

    // Also updates the lists of the base class, so one call is enough.
    bool TryApply(const AdsUnitIdsConfig& config) override;

    std::string GetDynamicV3InterstitialDynamicAdUnitId() const override;
    std::string GetDynamicV3RewardedDynamicAdUnitId() const override;
    std::string GetDynamicV3InterstitialFallbackAdUnitId() const override;
    std::string GetDynamicV3RewardedFallbackAdUnitId() const override;
    std::string GetDynamicV4InterstitialDynamicAdUnitId() const override;
    std::string GetDynamicV4RewardedDynamicAdUnitId() const override;
    // No value means that there is no dynamic id, neither chosen nor shipped. In a pair that is
    // returned, a missing fallback has been replaced by the dynamic id.
    std::optional<OptimizedUnitIds> TryGetOptimizedInterstitialUnitIds() const override;
    std::optional<OptimizedUnitIds> TryGetOptimizedRewardedUnitIds() const override;
};

}
