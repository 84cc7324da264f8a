/*
 * Declares the reporting side of mediated ads. An AdElementInfo is made from the SDK's data when
 * an ad is there, and event parameters are built from it later. AdElementsAnalytics is called by
 * its users, while MediationMarketingEventsSystem listens to the SDK by itself once Init has run.
 */
#pragma once

#include "Modules/Ads/AdsAnalyticsTracker.h"
#include "Modules/Ads/IAdsElement.h"
#include "Modules/Ads/MarketingEventsSystem.h"
#include "Platform/Ads/MaxSdk.h"

namespace Velmora::Ads::Mediation {

AdElementInfo CreateAdElementInfo(const std::string& adUnitId, const Platform::MaxAdInfo& ad, std::string adUnitName);

// `info` is null if no ad has been loaded yet.
Analytics::EventValues ConstructAddNeeded(const std::string& placement, const AdElementInfo* info, int32_t adEventId);

class AdElementsAnalytics {
public:
    AdElementsAnalytics(AdsAnalyticsTracker& tracker, Engine::Files::Preferences& preferences)
        : m_tracker(tracker), m_preferences(preferences) {}

    // Passes the expected revenue of a loaded ad to `callback`. The first ad of each format on this device is also
    // reported to analytics.
    void LogAdsLoaded(const Platform::MaxAdInfo& ad, AdElementType type, IAdsInfoUpdateCallback* callback);
    // Interstitial and rewarded failures go to different tracker calls; `failedEventId` is sent as
    // ad_display_id.
    void ReportFailedLoad(AdElementType type, const std::string& adUnitId, int32_t failedEventId,
                          const Platform::MaxErrorInfo& error);
    void ReportFailedDisplay(AdElementType type, const std::string& adUnitId, int32_t failedEventId,
                             const Platform::MaxErrorInfo& error, const Platform::MaxAdInfo& ad);

private:
    // Held by reference, so the tracker and the preferences must outlive this object.
    AdsAnalyticsTracker& m_tracker;
    // Remembers across runs which formats have been reported.
    Engine::Files::Preferences& m_preferences;
};

class MediationMarketingEventsSystem : public BaseMarketingEventsSystem {
public:
    MediationMarketingEventsSystem(Platform::FullscreenAdsSdk& ads, Platform::MaxSdk& mediation,
                                   AdsAnalyticsTracker& tracker, Platform::AppsflyerSdk& appsflyer, Engine::Frame& frame,
                                   Logging::ILogger& logger)
        : BaseMarketingEventsSystem(tracker, appsflyer, frame, logger), m_ads(ads), m_mediation(mediation) {}

    // Runs the base class Init first, then subscribes.
    void Init() override;

private:
    void OnAdRevenuePaid(const std::string& adUnitId, const Platform::MaxAdInfo& ad);

    Platform::FullscreenAdsSdk& m_ads;
    Platform::MaxSdk& m_mediation;
    // One entry for each subscribed ad format.
    std::vector<Engine::Subscription> m_listening;
};

}
