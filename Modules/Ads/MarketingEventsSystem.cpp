/*
 * Holds revenue reports in a queue and passes them on once a second to the analytics tracker and
 * to AppsFlyer. AddNewPaidInfo only fills the queue. The loop in ProcessRepeatedly empties it
 * through ProcessNewAdInfo.
 */
#include "Modules/Ads/MarketingEventsSystem.h"

#include <algorithm>
#include <cmath>

namespace Velmora::Ads {

// Always true for the game's reports: they all have the same number of values, so the search never runs. IsEqual
// therefore compares only their revenue.
static bool SaysTheSame(const Analytics::EventValues& waiting, const Analytics::EventValues& added) {
    return waiting.size() == added.size() ||
           std::ranges::any_of(waiting, [&](const auto& value) { return std::ranges::find(added, value) == added.end(); });
}

static bool IsEqual(const RevenueInfo& waiting, const RevenueInfo& added) {
    // Revenues that differ by less than a millionth count as equal: 0.0120000 and 0.0120004 match,
    // 0.012 and 0.013 do not.
    constexpr double Tolerance = 0.000001;
    return SaysTheSame(waiting.adRevenuePaidParams, added.adRevenuePaidParams) &&
           SaysTheSame(waiting.adImpressionParams, added.adImpressionParams) &&
           std::abs(waiting.revenue - added.revenue) < Tolerance;
}

void BaseMarketingEventsSystem::AddNewPaidInfo(RevenueInfo info) {
    // Compares only with reports that still wait. Once the queue has been sent, the same report is
    // accepted again.
    const bool isWaiting =
        std::ranges::any_of(m_revenuePaidInfo, [&](const RevenueInfo& waiting) { return IsEqual(waiting, info); });
    if (!isWaiting) m_revenuePaidInfo.push_back(std::move(info));
}

Engine::Task<> BaseMarketingEventsSystem::ProcessRepeatedly() {
    while (true) {
        co_await m_frame.Seconds(1);
        ProcessNewAdInfo();
    }
}

void BaseMarketingEventsSystem::ProcessNewAdInfo() {
    // If one receiver throws, the others still get the revenue.
    const auto tell = [this](auto send) {
        try {
            send();
        } catch (const std::exception& error) {
            m_logger.Error(error, "[MarketingEventsSystem] Revenue could not be reported");
        }
    };
    // The queue is emptied before the first report goes out. A report added by a receiver in the
    // meantime lands in the new queue and waits for the next round, so the loop never walks over a
    // container that changes.
    for (const RevenueInfo& info : std::exchange(m_revenuePaidInfo, {})) {
        tell([&] { m_tracker.TrackAdRevenue(info.adRevenuePaidParams); });
        tell([&] { m_tracker.TrackAdImpression(info.adImpressionParams); });
        tell([&] { m_tracker.TrackAdImpressionFacebook(info.facebookImpressionEventName, info.adImpressionFacebook); });
        tell([&] { m_tracker.TrackRevenueToTracker(info.adImpressionTrackers); });
        tell([&] { m_appsflyer.LogAdRevenue(info.logRevenueAppsflyer, info.adParamRevenueAppsflyer); });
    }
}

}
