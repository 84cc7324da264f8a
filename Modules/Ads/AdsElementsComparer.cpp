/*
 * Decides whether the ad that was asked for or the ad of the other format is shown. If the asked
 * ad is not ready, a ready substitute may be taken; if both are ready, the other one may win by
 * higher revenue. Each rule has its own switch in m_config, and a replaced rewarded ad can be
 * reported to analytics.
 */
#include "Modules/Ads/AdsElementsComparer.h"

#include <algorithm>

#include "Modules/Utils/Decimal.h"

namespace Velmora::Ads {

bool IsExcludedNetwork(const std::string& network, const std::vector<std::string>& excluded) {
    const auto isIt = [&](std::string_view name) {
        // Whole names are compared, so "FACEBOOK" matches but "Facebook Ads" does not. The
        // characters are taken as unsigned char because std::tolower is undefined for most
        // negative values.
        return std::ranges::equal(
            network, name, {}, [](unsigned char c) { return std::tolower(c); },
            [](unsigned char c) { return std::tolower(c); });
    };
    return isIt("Facebook") || isIt("Meta") || std::ranges::any_of(excluded, isIt);
}

bool AdsElementsComparer::IsComparable(const IAdsElement& element) const {
    const AdElementInfo* info = element.ElementInfo();
    if (!info) return false;
    return !m_config.isExcludeNetworksLogicActive || !IsExcludedNetwork(info->network, m_config.excludedNetworks);
}

// If neither ad is ready the asked one is returned, so the caller must still check IsReady.
IAdsElement& AdsElementsComparer::GetActiveAds(IAdsElement& asked) {
    IAdsElement& other = asked.Type() == AdElementType::Rewarded ? m_interstitial : m_rewarded;
    if (!asked.IsReady() && other.IsReady() && m_config.selectActiveAds) {
        Report(asked, Analytics::EventParams("inter_instead_rewarded"));
        return other;
    }
    if (!m_config.selectProfitable || !asked.IsReady() || !other.IsReady()) return asked;
    if (!IsComparable(asked) || !IsComparable(other)) return asked;

    const AdElementInfo& askedInfo = *asked.ElementInfo();
    const AdElementInfo& otherInfo = *other.ElementInfo();
    // The other ad must pay strictly more: 0.02 against 0.01 replaces the asked ad, 0.01 against
    // 0.01 does not.
    if (otherInfo.revenue <= askedInfo.revenue) return asked;
    Report(asked, Analytics::EventParams("inter_win_rewarded", {{"inter_revenue", Utils::ToDecimal(otherInfo.revenue)},
                                                                {"rewarded_revenue", Utils::ToDecimal(askedInfo.revenue)},
                                                                {"inter_network", otherInfo.network},
                                                                {"rewarded_network", askedInfo.network},
                                                                {"currency", "USD"}}));
    return other;
}

void AdsElementsComparer::Report(const IAdsElement& asked, Analytics::EventParams event) const {
    using Analytics::AnalyticsType;
    if (!m_config.showSelectAnalytics || asked.Type() != AdElementType::Rewarded) return;
    m_analytics.SendEvent(event, AnalyticsType::Firebase | AnalyticsType::InHouse);
}

}
