/*
 * Turns what the mediation SDK says about ads into analytics and marketing events. The free
 * functions build the description of a loaded ad and the parameters of an event from it.
 * AdElementsAnalytics reports the first expected revenue per format and the failures, choosing the
 * tracker call by ad type. MediationMarketingEventsSystem subscribes to paid revenue in Init and
 * turns each payment into one record for its base class, with separate parameter lists for the
 * different receivers.
 */
#include "Modules/Ads/Mediation/ElementAnalytics.h"

#include "Modules/Utils/Decimal.h"

namespace Velmora::Ads::Mediation {

using Analytics::EventValues;
using Platform::MaxAdInfo;
using Platform::MaxErrorInfo;

static constexpr const char* ADPlatform = "AppLovin";
static constexpr const char* UsdCurrencyId = "USD";

// Leaves requestId and adFloor unset, since MaxAdInfo is not asked for them. ConstructAddNeeded
// omits both as long as they are empty.
AdElementInfo CreateAdElementInfo(const std::string& adUnitId, const MaxAdInfo& ad, std::string adUnitName) {
    return {.revenue = ad.revenue,
            .network = ad.networkName,
            .placement = ad.placement,
            .adFormat = ad.adFormat,
            .adPlatform = ADPlatform,
            .adUnitID = adUnitId,
            .currency = UsdCurrencyId,
            .waterfallInfoName = ad.waterfallInfo.name,
            .waterfallInfoTestName = ad.waterfallInfo.testName,
            .adUnitName = std::move(adUnitName),
            .creativeIdentifier = ad.creativeIdentifier,
            .latencyMillis = ad.latencyMillis};
}

EventValues ConstructAddNeeded(const std::string& placement, const AdElementInfo* info, int32_t adEventId) {
    // Before anything was loaded, only the placement and the event id are known.
    if (!info) return {{"placement", placement}, {"ad_display_id", adEventId}};
    // The unit's id goes out as ad_unit_name, not the adUnitName of the info. The revenue is sent
    // twice, as value and as af_revenue.
    EventValues values{{"placement", placement},          {"ad_format", info->adFormat},
                       {"ad_platform", info->adPlatform}, {"ad_source", info->network},
                       {"ad_unit_name", info->adUnitID},  {"currency", info->currency},
                       {"value", info->revenue},          {"af_revenue", info->revenue},
                       {"ad_display_id", adEventId},      {"creative_identifier", info->creativeIdentifier},
                       {"latency", info->latencyMillis}};
    if (!info->requestId.empty()) values.emplace_back("request_id", info->requestId);
    if (!info->adFloor.empty()) values.emplace_back("ad_floor", info->adFloor);
    return values;
}

void AdElementsAnalytics::LogAdsLoaded(const MaxAdInfo& ad, AdElementType type, IAdsInfoUpdateCallback* callback) {
    // An empty format, or one of spaces only, ends here, before the callback hears of the revenue
    // and before a key without a format is written.
    if (ad.adFormat.find_first_not_of(' ') == std::string::npos) return;
    if (callback) callback->OnEcpmReceived(ad.revenue, type, ad.networkName);
    // One flag for each format text: BANNER gives AdECPM_BANNER. Upper and lower case make
    // different keys.
    const std::string key = "AdECPM_" + ad.adFormat;
    if (m_preferences.GetInt(key) != 0) return;
    // Saved before the event goes out, so an interruption in between loses the event instead of
    // sending it again in the next run.
    m_preferences.SetInt(key, 1);
    m_preferences.Save();
    m_tracker.TrackECPM({{"ad_format", ad.adFormat}, {"value", Utils::ToDecimal(ad.revenue)}});
}

// Appends to the caller's list, so load and display failures describe an error with the same names
// in the same order.
static void AddError(EventValues& values, const MaxErrorInfo& error) {
    values.emplace_back("error_code", error.code);
    values.emplace_back("error_message", error.message);
    values.emplace_back("mediated_network_error_code", error.mediatedNetworkErrorCode);
    values.emplace_back("mediated_network_error_message", error.mediatedNetworkErrorMessage);
    values.emplace_back("ad_load_failure_info", error.adLoadFailureInfo);
    values.emplace_back("waterfall_name", error.waterfallInfo.name);
    values.emplace_back("latency_millis", error.latencyMillis);
}

void AdElementsAnalytics::ReportFailedLoad(AdElementType type, const std::string& adUnitId, int32_t failedEventId,
                                           const MaxErrorInfo& error) {
    EventValues values{{"ad_unit_name", adUnitId}, {"ad_display_id", failedEventId}};
    AddError(values, error);
    // Whatever is not rewarded is counted as an interstitial.
    type == AdElementType::Rewarded ? m_tracker.TrackFailedRWLoad(values) : m_tracker.TrackFailedIntLoad(values);
}

void AdElementsAnalytics::ReportFailedDisplay(AdElementType type, const std::string& adUnitId, int32_t failedEventId,
                                              const MaxErrorInfo& error, const MaxAdInfo& ad) {
    EventValues values{{"placement", ad.placement},
                       {"ad_source", ADPlatform},
                       {"ad_unit_name", adUnitId},
                       {"ad_display_id", failedEventId}};
    AddError(values, error);
    values.emplace_back("creative_id", ad.creativeIdentifier);
    // Always zero for a failed display; the expected revenue in ad.revenue is not used.
    values.emplace_back("revenue", 0);
    values.emplace_back("revenue_precision", ad.revenuePrecision);
    values.emplace_back("network_placement", ad.networkPlacement);
    values.emplace_back("dsp_name", ad.dspName);
    type == AdElementType::Rewarded ? m_tracker.TrackFailedRWDisplay(values) : m_tracker.TrackFailedIntDisplay(values);
}

void MediationMarketingEventsSystem::Init() {
    BaseMarketingEventsSystem::Init();
    // Four sources share one handler. Calling Init again would subscribe a second time, and each
    // payment would then be passed on twice.
    for (Platform::AdCallbacks* format :
         {&m_ads.interstitial, &m_ads.rewarded, &m_mediation.banner, &m_mediation.mediumRectangle}) {
        // The handler captures this, so the subscriptions are kept as a member of the same object.
        m_listening.push_back(format->OnAdRevenuePaidEvent.Subscribe(
            [this](const std::string& id, const MaxAdInfo& ad) { OnAdRevenuePaid(id, ad); }));
    }
}

void MediationMarketingEventsSystem::OnAdRevenuePaid(const std::string& adUnitId, const MaxAdInfo& ad) {
    // Converted once, so the events below carry the same decimal. The fields for the total and for
    // Appsflyer take the original double.
    const Utils::Decimal revenue = Utils::ToDecimal(ad.revenue);
    // Joined by single spaces with nothing in place of an empty part: without a placement, two
    // spaces stand before the revenue.
    const std::string everything = ad.networkName + " " + ad.adFormat + " " + ad.adUnitIdentifier + " " +
                                   ad.creativeIdentifier + " " + ad.placement + " " + revenue.ToText();
    // The first list names the unit by the id that came with the event, adImpressionParams by the
    // one inside the ad info.
    AddNewPaidInfo({.facebookImpressionEventName = "AdImpression",
                    .adRevenuePaidParams = {{"ad_platform", ADPlatform},
                                            {"ad_unit_name", adUnitId},
                                            {"ad_format", ad.adFormat},
                                            {"ad_source", ad.networkName},
                                            {"value", revenue},
                                            {"currency", UsdCurrencyId},
                                            {"af_revenue", revenue}},
                    .adImpressionParams = {{"ad_platform", ADPlatform},
                                           {"ad_source", ad.networkName},
                                           {"ad_unit_name", ad.adUnitIdentifier},
                                           {"ad_format", ad.adFormat},
                                           {"value", revenue},
                                           {"currency", UsdCurrencyId}},
                    .adImpressionFacebook = {{"fb_currency", UsdCurrencyId}, {"value", revenue}},
                    .revenue = ad.revenue,
                    .adImpressionTrackers = {{"ad_full_info", everything}},
                    .logRevenueAppsflyer = {ad.networkName, "applovinmax", UsdCurrencyId, ad.revenue},
                    .adParamRevenueAppsflyer = {{"country", m_mediation.CountryCode()},
                                                {"ad_unit", adUnitId},
                                                {"ad_type", ad.adFormat},
                                                {"placement", ad.placement}}});
}

}
