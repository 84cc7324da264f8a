#include "Modules/Ads/Mediation/FloorLogics/DynamicV4FloorLogic.h"

#include <algorithm>
#include <cmath>

#include "Engine/Events/DisposableAction.h"
#include "Modules/Ads/AdsAnalyticsTracker.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Modules/Sessions/SessionService.h"
#include "Modules/Utils/Decimal.h"
#include "Platform/Device/Device.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

using Engine::Task;

static const char* AdRevenueKey(AdElementType type) {
    return type == AdElementType::Rewarded ? "Applovin_DynamicV4_Rewarded_AdRevenueWithoutExcludedNetworks"
                                           : "Applovin_DynamicV4_Interstitial_AdRevenueWithoutExcludedNetworks";
}

static Floor::DelayPolicy DelaysOf(const DynamicAdUnitConfig& config) {
    return config.dynamicV4RequestExponentialDelays.empty()
               ? Floor::FiniteExponentialDelayPolicy(2, 2)
               : Floor::FiniteListDelayPolicy(config.dynamicV4RequestExponentialDelays);
}

DynamicV4FloorLogic::DynamicV4FloorLogic(const FullscreenAdContext& context)
    : BackendFloorLogic(context), m_currentApplicationLocale(context.config.currentApplicationLocale),
      m_adFloorRequestDelays(Get<Engine::Frame>(), DelaysOf(m_config)),
      m_adLoadedRequestDelays(Get<Engine::Frame>(), DelaysOf(m_config)),
      m_adImpressionRequestDelays(Get<Engine::Frame>(), DelaysOf(m_config)), m_loading(Get<Engine::Frame>().Errors()),
      m_loadedReport(Get<Engine::Frame>().Errors()), m_impressionReport(Get<Engine::Frame>().Errors()) {}

void DynamicV4FloorLogic::Init() {
    if (!std::exchange(m_session.sessionEventWasSent, true)) m_work.Run(SendAdFloorV4SessionRequest());
    m_requestData.revenue = static_cast<double>(m_preferences.GetFloat(AdRevenueKey(m_type)));
    BackendFloorLogic::Init();
}

void DynamicV4FloorLogic::OnApplicationLocaleChange(const std::string& languageCode) {
    if (!languageCode.empty()) m_currentApplicationLocale = languageCode;
}

void DynamicV4FloorLogic::Load() {
    m_loading.EndAll();
    m_loading.Run(ExecuteDynamicFloorLogic());
}

Task<> DynamicV4FloorLogic::ExecuteDynamicFloorLogic() {
    if (!m_session.sessionRequestFinished) {
        co_await Get<Engine::Frame>().Until([this] { return m_session.sessionRequestFinished; });
    }
    if (m_impressionNumberOfLoadedAdFloor != m_impressionNumber || m_impressionTryOfLastLoadedAdFloor != m_impressionTry) {
        co_await RequestAdFloor();
    }
    LoadAdWithFloor(UnitId(), m_requestData.adFloor);
}

Task<> DynamicV4FloorLogic::RequestAdFloor() {
    constexpr int32_t FirstTryThatWaits = 2;
    if (m_impressionTry >= FirstTryThatWaits && !co_await m_noFillRetry.TryStartRetry()) co_return;

    const auto& sessions = Get<Sessions::SessionService>();
    Floor::DynamicV4AdFloorRequest request;
    request.ad_format = AdvertisementType();
    request.ad_display_id = Get<AnalyticsEventIdProvider>().EventId();
    request.impression_try = m_impressionTry;
    request.time_from_session_start_sec = sessions.SecondsSinceSessionStart();
    DescribeDevice(request);
    m_adFloorRequestDelays.Reset();
    const Floor::DynamicFloorData reply = co_await m_api.RequestV4Floor(std::move(request), m_adFloorRequestDelays);
    if (reply.isSuccess && !reply.adFloor.empty()) {
        m_requestData.adFloor = reply.adFloor;
        m_requestData.requestId = reply.requestId;
        m_impressionTryOfLastLoadedAdFloor = m_impressionTry;
        m_impressionNumberOfLoadedAdFloor = m_impressionNumber;
    } else if (m_requestData.adFloor.empty()) {
        m_requestData.adFloor = Utils::ToDecimal(FallbackFloor(m_requestData.revenue)).ToText();
    }
}

void DynamicV4FloorLogic::OnNoFill() {
    ++m_impressionTry;
    Load();
}

void DynamicV4FloorLogic::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_loadedReport.EndAll();
    m_loadedReport.Run(SendAdFloorV4AdLoadedRequest(adUnitId, ad));
    BackendFloorLogic::OnAdLoadedEvent(adUnitId, ad);
    if (!IsSupportNetwork(ad.networkName)) return;
    m_requestData.revenue = ad.revenue;
    m_preferences.SetFloat(AdRevenueKey(m_type), static_cast<float>(ad.revenue));
    m_preferences.Save();
}

void DynamicV4FloorLogic::OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_impressionReport.EndAll();
    m_impressionReport.Run(SendAdFloorV4AdImpressionRequest(adUnitId, ad, m_listener.GetPayload().placement));
    BackendFloorLogic::OnAdDisplayedEvent(adUnitId, ad);
}

static std::string TextOf(Privacy::AuthorizationStatus status) {
    if (status == Privacy::AuthorizationStatus::NOT_DETERMINED) return "notDetermined";
    std::string name(Engine::NameOf(status));
    std::ranges::transform(name, name.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return name;
}

static int BatteryPercentAvailable(const Platform::Device& device) {
    return device.batteryLevel < 0 ? -1 : static_cast<int>(std::nearbyint(device.batteryLevel * 100));
}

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
    request.ad_request_id = m_requestData.requestId;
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
    // Ads are loaded only after `sessionRequestFinished` is set. So the flag is also set if this request fails.
    const Engine::DisposableAction finished([&session = m_session] { session.sessionRequestFinished = true; });
    Floor::DynamicV4AdFloorSessionRequest request;
    DescribeDevice(request);
    m_adFloorRequestDelays.Reset();
    co_await m_api.SendAdFloorV4SessionRequest(std::move(request), m_adFloorRequestDelays);
}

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

}
