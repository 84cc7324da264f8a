/*
 * Picks between an interstitial and a rewarded ad by rules that can be replaced while the game
 * runs.
 */
#pragma once

#include "Modules/Ads/AdsElementsCompareConfig.h"
#include "Modules/Ads/IAdsElement.h"
#include "Modules/Analytics/IAnalyticsService.h"

namespace Velmora::Ads {

// Chooses the ad for a player who asks for a reward.
class AdsElementsComparer {
public:
    AdsElementsComparer(AdsElementsCompareConfig config, Analytics::IAnalyticsService& analytics, IAdsElement& interstitial,
                        IAdsElement& rewarded)
        : m_config(std::move(config)), m_analytics(analytics), m_interstitial(interstitial), m_rewarded(rewarded) {}

    // Fields left unset in the new config get their defaults, not the earlier values.
    void UpdateConfig(AdsElementsCompareConfig config) { m_config = std::move(config); }
    IAdsElement& GetActiveAds(IAdsElement& asked);

private:
    bool IsComparable(const IAdsElement& element) const;
    void Report(const IAdsElement& asked, Analytics::EventParams event) const;

    AdsElementsCompareConfig m_config;
    // The analytics service and both elements are not owned and must outlive this object.
    Analytics::IAnalyticsService& m_analytics;
    IAdsElement& m_interstitial;
    IAdsElement& m_rewarded;
};

}
