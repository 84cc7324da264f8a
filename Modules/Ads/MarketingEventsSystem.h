/*
 * Defines the queue between the code that learns of ad revenue and the receivers of the reports. A
 * derived class fills a RevenueInfo, which has separate values for each receiver, and hands it to
 * AddNewPaidInfo. Reports wait in memory until the loop started by Init sends them.
 */
#pragma once

#include <deque>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/AdsAnalyticsTracker.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/Analytics/AppsflyerSdk.h"

namespace Velmora::Ads {

struct RevenueInfo {
    std::string facebookImpressionEventName;
    Analytics::EventValues adRevenuePaidParams;
    Analytics::EventValues adImpressionParams;
    Analytics::EventValues adImpressionFacebook;
    // ProcessNewAdInfo does not send this number. It serves to find a report that is already
    // waiting.
    double revenue = 0;
    Analytics::EventValues adImpressionTrackers;
    Platform::AFAdRevenueData logRevenueAppsflyer;
    Platform::TextMap adParamRevenueAppsflyer;
};

// Sends reports of ad revenue once a second. Drops a report if one with the same revenue is already waiting, because it
// is probably the same report again.
class BaseMarketingEventsSystem {
public:
    BaseMarketingEventsSystem(AdsAnalyticsTracker& tracker, Platform::AppsflyerSdk& appsflyer, Engine::Frame& frame,
                              Logging::ILogger& logger)
        : m_tracker(tracker), m_appsflyer(appsflyer), m_frame(frame), m_logger(logger), m_work(frame.Errors()) {}
    virtual ~BaseMarketingEventsSystem() = default;

    virtual void Init() { m_work.Run(ProcessRepeatedly()); }

protected:
    void AddNewPaidInfo(RevenueInfo info);

private:
    Engine::Task<> ProcessRepeatedly();
    void ProcessNewAdInfo();

    AdsAnalyticsTracker& m_tracker;
    Platform::AppsflyerSdk& m_appsflyer;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    std::deque<RevenueInfo> m_revenuePaidInfo;
    // Declared last and therefore destroyed first, while the queue that its loop works on still
    // exists.
    Engine::TaskScope m_work;
};

}
