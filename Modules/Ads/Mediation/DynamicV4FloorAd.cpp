/*
 * Gets a price from the backend, loads a fullscreen ad for no lower one, and reports back what was
 * loaded and shown. DynamicV4FloorAd receives the events and hands them to DynamicV4FloorLogic,
 * which calls back through m_load when a price is at hand. Init has to come before a load can
 * finish, because loads wait for a flag in the shared DynamicV4Session that the request started
 * there sets. The impression number and try, compared with those stamped on the last price, decide
 * whether a new price is needed. A failed load leads back to Load, at once for a no-fill and
 * through the error retry otherwise.
 */
#include "Modules/Ads/Mediation/DynamicV4FloorAd.h"

#include <algorithm>
#include <cmath>

#include "Engine/Events/DisposableAction.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/Utils/Decimal.h"

namespace Velmora::Ads::Mediation {

using Engine::Task;
using Platform::MaxAdInfo;

// The two formats keep their revenue apart. These names are keys of values stored on the device,
// so a renamed key no longer finds what was saved under the old one.
static const char* AdRevenueKey(AdElementType type) {
    return type == AdElementType::Rewarded ? "Applovin_DynamicV4_Rewarded_AdRevenueWithoutExcludedNetworks"
                                           : "Applovin_DynamicV4_Interstitial_AdRevenueWithoutExcludedNetworks";
}

// A configured list of delays takes precedence; the exponential policy serves only when that list
// is empty.
static Floor::DelayPolicy DelaysOf(const DynamicAdUnitConfig& config) {
    return config.dynamicV4RequestExponentialDelays.empty()
               ? Floor::FiniteExponentialDelayPolicy(2, 2)
               : Floor::FiniteListDelayPolicy(config.dynamicV4RequestExponentialDelays);
}

// Price requests, loaded reports and impression reports can overlap, so each kind has its own
// delay service. The scopes are separate too: Load ends what runs in m_loading without touching a
// report, or the retry in m_work that may have called it.
DynamicV4FloorLogic::DynamicV4FloorLogic(const FullscreenAdContext& context, LoadAd load)
    : FloorLogic(context), m_load(std::move(load)), m_currentApplicationLocale(context.config.currentApplicationLocale),
      m_adFloorRequestDelays(Get<Engine::Frame>(), DelaysOf(m_config)),
      m_adLoadedRequestDelays(Get<Engine::Frame>(), DelaysOf(m_config)),
      m_adImpressionRequestDelays(Get<Engine::Frame>(), DelaysOf(m_config)), m_loading(Get<Engine::Frame>().Errors()),
      m_loadedReport(Get<Engine::Frame>().Errors()), m_impressionReport(Get<Engine::Frame>().Errors()),
      m_work(Get<Engine::Frame>().Errors()) {}

void DynamicV4FloorLogic::Init() {
    // The exchange yields the old value and leaves true behind, so the first format to get here
    // sends the request and the other only waits for its end.
    if (!std::exchange(m_session.sessionEventWasSent, true)) m_work.Run(SendAdFloorV4SessionRequest());
    LoadImpressionNumber();
    m_previousAdRevenueWithoutExcludedNetworks = static_cast<double>(m_preferences.GetFloat(AdRevenueKey(m_type)));
}

void DynamicV4FloorLogic::OnApplicationLocaleChange(const std::string& languageCode) {
    // An empty code leaves the last known locale in place.
    if (!languageCode.empty()) m_currentApplicationLocale = languageCode;
}

// ---- Loading

void DynamicV4FloorLogic::Load() {
    // Without this, an older load still waiting for its price would go on beside the new one, and
    // m_load would be called twice.
    m_loading.EndAll();
    m_loading.Run(ExecuteDynamicFloorLogic());
}

Task<> DynamicV4FloorLogic::ExecuteDynamicFloorLogic() {
    if (!m_session.sessionRequestFinished) {
        co_await Get<Engine::Frame>().Until([this] { return m_session.sessionRequestFinished; });
    }
    // Suppose the price was stamped with number 7 and try 0. A load with the same pair reuses it,
    // as after an error that was not a no-fill; try 1 or number 8 asks again. Both stamps start at
    // -1.
    if (m_impressionNumberOfLoadedAdFloor != m_impressionNumber || m_impressionTryOfLastLoadedAdFloor != m_impressionTry) {
        co_await RequestAdFloor();
    }
    // Reached even if the request brought nothing; the price is then the earlier one or the
    // fallback.
    m_load(m_adFloor);
}

Task<> DynamicV4FloorLogic::RequestAdFloor() {
    constexpr int32_t FirstTryThatWaits = 2;
    // Tries 0 and 1 ask at once; from 2 on m_noFillRetry comes first. If it declines, the price
    // and its stamps stay as they were.
    if (m_impressionTry >= FirstTryThatWaits && !co_await m_noFillRetry.TryStartRetry()) co_return;

    const auto& sessions = Get<Sessions::SessionService>();
    Floor::DynamicV4AdFloorRequest request;
    request.ad_format = AdvertisementType();
    request.ad_display_id = Get<AnalyticsEventIdProvider>().EventId();
    request.impression_try = m_impressionTry;
    request.time_from_session_start_sec = sessions.SecondsSinceSessionStart();
    DescribeDevice(request);
    // Set before the reply is there, so a request that fails counts as well.
    m_requestedAdFloorOnce = true;
    m_adFloorRequestDelays.Reset();
    const Floor::DynamicFloorData reply = co_await m_api.RequestV4Floor(std::move(request), m_adFloorRequestDelays);
    // Only a success with a price moves the stamps. After a failure they still differ from the
    // counters, so the next Load asks again.
    if (reply.isSuccess && !reply.adFloor.empty()) {
        m_adFloor = reply.adFloor;
        m_requestId = reply.requestId;
        m_impressionTryOfLastLoadedAdFloor = m_impressionTry;
        m_impressionNumberOfLoadedAdFloor = m_impressionNumber;
    } else if (m_adFloor.empty()) {
        // Worked out from the last revenue only while there is no price at all; a price from an
        // earlier reply outlives later failures. No request id belongs to this one, so m_requestId
        // is left alone.
        m_adFloor = Utils::ToDecimal(FallbackFloor(m_previousAdRevenueWithoutExcludedNetworks)).ToText();
    }
}

Task<> DynamicV4FloorLogic::RetryLogic() {
    if (co_await m_exponentialErrorRetry.TryStartRetry()) Load();
}

// ---- What the networks tell

void DynamicV4FloorLogic::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    // A newer report replaces one still under way, which also keeps two of them from sharing
    // m_adLoadedRequestDelays.
    m_loadedReport.EndAll();
    m_loadedReport.Run(SendAdFloorV4AdLoadedRequest(adUnitId, ad));
    ResetTries();
    // Revenue from other networks must not reach the fallback price, neither in memory nor in the
    // preferences. The report and the reset of the tries above apply to them too.
    if (!IsSupportNetwork(ad.networkName)) return;
    m_previousAdRevenueWithoutExcludedNetworks = ad.revenue;
    // Stored as a float, so after a restart the value may differ slightly from the double used
    // until then.
    m_preferences.SetFloat(AdRevenueKey(m_type), static_cast<float>(ad.revenue));
    m_preferences.Save();
}

void DynamicV4FloorLogic::OnAdLoadFailedEvent(const MaxErrorInfo& error) {
    if (IsNoFill(error)) {
        // Has to precede Load, which asks for a new price because the try no longer matches its
        // stamp.
        IncrementImpressionTry();
        Load();
    } else {
        m_work.Run(RetryLogic());
    }
}

void DynamicV4FloorLogic::OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad,
                                             const std::string& placement) {
    m_impressionReport.EndAll();
    m_impressionReport.Run(SendAdFloorV4AdImpressionRequest(adUnitId, ad, placement));
    // Makes the price at hand out of date, so the load after this display asks for a new one.
    IncrementImpressionNumberAndSave();
}

// ---- What the backend is told

static std::string TextOf(Privacy::AuthorizationStatus status) {
    // Handled apart because lower-casing alone could not produce the capital D.
    if (status == Privacy::AuthorizationStatus::NOT_DETERMINED) return "notDetermined";
    std::string name(Engine::NameOf(status));
    // The unsigned char matters: std::tolower is undefined for negative values other than EOF.
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return name;
}

// From 0 to 100; -1 without a battery.
static int BatteryPercentAvailable(const Platform::Device& device) {
    // Rounds instead of cutting off: a level of 0.876 becomes 88, not 87.
    return device.batteryLevel < 0 ? -1 : static_cast<int>(std::nearbyint(device.batteryLevel * 100));
}

// Serves the session request and the price request, which need fields of the same names.
template <class Request>
void DynamicV4FloorLogic::DescribeDevice(Request& request) const {
    const auto& device = Get<Platform::Device>();
    request.device_model = device.model;
    request.os = device.operatingSystem;
    request.att_consent = TextOf(Get<Privacy::AppTrackingTransparency>().TrackingAuthorizationStatus());
    request.is_wifi = device.Network() == Platform::NetworkReachability::LocalNetwork;
    request.battery_available = std::to_string(BatteryPercentAvailable(device));
    request.memory_total = std::to_string(device.memoryMegabytes);
    request.locale_name = m_currentApplicationLocale;
    request.session_id = std::to_string(Get<Sessions::SessionService>().SessionNumber());
}

template <class Request>
void DynamicV4FloorLogic::DescribeAd(Request& request, const std::string& adUnitId, const MaxAdInfo& ad) const {
    // The id from the last successful price reply; empty if there has been none.
    request.ad_request_id = m_requestId;
    request.ad_display_id = Get<AnalyticsEventIdProvider>().EventId();
    request.ad_format = AdvertisementType();
    request.ad_source = ad.networkName;
    request.ad_unit_name = adUnitId;
    request.creative_identifier = ad.creativeIdentifier;
    request.latency = std::to_string(ad.latencyMillis);
    request.af_revenue = Utils::ToDecimal(ad.revenue).ToText();
    request.session_id = std::to_string(Get<Sessions::SessionService>().SessionNumber());
}

Task<> DynamicV4FloorLogic::SendAdFloorV4SessionRequest() {
    // Whatever becomes of it, advertisements are loaded.
    const Engine::DisposableAction finished([this] { m_session.sessionRequestFinished = true; });
    // The guard above already exists here, so the flag is set on leaving the coroutine by whatever
    // path, and the loads of both formats can go on.
    Floor::DynamicV4AdFloorSessionRequest request;
    DescribeDevice(request);
    // Shares its delays with the price requests. They do not collide, since a price is asked for
    // only after this request has finished.
    m_adFloorRequestDelays.Reset();
    co_await m_api.SendAdFloorV4SessionRequest(std::move(request), m_adFloorRequestDelays);
}

// Takes its arguments by value because the coroutine may outlive the event, whose references would
// dangle after a suspension.
Task<> DynamicV4FloorLogic::SendAdFloorV4AdLoadedRequest(std::string adUnitId, MaxAdInfo ad) {
    Floor::DynamicV4AdFloorAdLoadedRequest request;
    DescribeAd(request, adUnitId, ad);
    m_adLoadedRequestDelays.Reset();
    co_await m_api.SendAdFloorV4AdLoadedRequest(std::move(request), m_adLoadedRequestDelays);
}

Task<> DynamicV4FloorLogic::SendAdFloorV4AdImpressionRequest(std::string adUnitId, MaxAdInfo ad, std::string placement) {
    Floor::DynamicV4AdFloorAdImpressionRequest request;
    DescribeAd(request, adUnitId, ad);
    request.placement = std::move(placement);
    m_adImpressionRequestDelays.Reset();
    co_await m_api.SendAdFloorV4AdImpressionRequest(std::move(request), m_adImpressionRequestDelays);
}

// ---- The advertisement

DynamicV4FloorAd::DynamicV4FloorAd(const FullscreenAdContext& context)
    : FullscreenAd(context), m_logic(context, [this](const std::string& floor) {
          // The price has to be set on the unit before the load starts, or the load would go out
          // without it.
          SetFloor(UnitId(), floor);
          LoadUnit(UnitId());
      }) {}

std::string DynamicV4FloorAd::UnitId() const {
    const auto& units = Get<IUnitsIdsProvider>();
    return IsRewarded() ? units.GetDynamicV4RewardedDynamicAdUnitId() : units.GetDynamicV4InterstitialDynamicAdUnitId();
}

std::vector<std::string> DynamicV4FloorAd::GetUnitIds() const {
    return Get<AdNetworksSettings>().floors.DynamicV4(Type()).For(Get<Platform::Device>().platform).GetAllIds();
}

void DynamicV4FloorAd::InternalInit() {
    m_logic.Init();
    FullscreenAd::InternalInit();
}

void DynamicV4FloorAd::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    FullscreenAd::OnAdLoadedEvent(adUnitId, ad);
    m_logic.OnAdLoadedEvent(adUnitId, ad);
    // Without a request there is no id or price from this logic to pass on.
    if (m_logic.RequestedAdFloorOnce()) UpdateRequestId(m_logic.VelmoraServerRequestId(), m_logic.AdFloor());
}

void DynamicV4FloorAd::OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) {
    // The state and the report are dealt with here instead of in the base class handler, so that
    // the logic alone decides how to load again.
    Get<AdsStatesService>().SetState(Type(), AdsStates::LoadedFailed);
    ReportFailedLoad(adUnitId, error);
    m_logic.OnAdLoadFailedEvent(error);
}

void DynamicV4FloorAd::OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_logic.OnAdDisplayedEvent(adUnitId, ad, Listener().GetPayload().placement);
    FullscreenAd::OnAdDisplayedEvent(adUnitId, ad);
}

}
