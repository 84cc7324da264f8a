#include "Modules/Ads/Mediation/FullscreenAd.h"

namespace Velmora::Ads::Mediation {

static constexpr const char* BidFloorKey = "vF8Sy";
static constexpr double LongestShow = 180;  // seconds

RECORD_MEMBERS(CustomData, "Velmora.Ads.Mediation.CustomData", level_type, level_order, level_id, placement, ad_display_id,
               ad_placement_type, creative_identifier, latency)

CustomData DescribeShow(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad) {
    return {payload.levelType, payload.levelOrder,      payload.levelId,       payload.placement,
            adEventId,         payload.adPlacementType, ad.creativeIdentifier, ad.latencyMillis};
}

FullscreenAd::FullscreenAd(const FullscreenAdContext& context)
    : ServiceUser(context.services), m_networks(context.networks), m_type(context.type), m_listener(context.listener),
      m_afterLostShow(Get<Engine::Frame>().Errors()) {}

bool FullscreenAd::IsReady() const {
    const std::string id = UnitId();
    if (id.empty() || !(m_isLoadingFlowFinished || IsIgnoreLoadingBlockFlow())) return false;
    return IsRewarded() ? m_networks.ads.IsRewardedAdReady(id) : m_networks.ads.IsInterstitialReady(id);
}

void FullscreenAd::Init(IAdsInfoUpdateCallback& callback) {
    m_callback = &callback;
    const auto listen = [this](auto& event, auto handler) { m_listening.push_back(event.Subscribe(std::move(handler))); };
    Platform::AdCallbacks& callbacks = Callbacks();
    listen(callbacks.OnAdLoadedEvent, [this](const auto& id, const auto& ad) { OnAdLoadedEvent(id, ad); });
    listen(callbacks.OnAdLoadFailedEvent, [this](const auto& id, const auto& error) { OnAdLoadFailedEvent(id, error); });
    listen(callbacks.OnAdDisplayedEvent, [this](const auto& id, const auto& ad) { OnAdDisplayedEvent(id, ad); });
    listen(callbacks.OnAdDisplayFailedEvent,
           [this](const auto& id, const auto& error, const auto& ad) { OnAdDisplayFailedEvent(id, error, ad); });
    listen(callbacks.OnAdHiddenEvent, [this](const auto& id, const auto& ad) { OnAdHiddenEvent(id, ad); });
    listen(callbacks.OnAdReceivedRewardEvent, [this](const auto&, const auto&) { m_isShowOver = m_isShowSuccess = true; });
    InternalInit();
}

Analytics::EventValues FullscreenAd::GetAdNeededAnalyticsParams(const std::string& placement) {
    auto values = ConstructAddNeeded(placement, ElementInfo(), m_eventIds.EventId());
    m_eventIds.IncreaseId();
    return values;
}

void FullscreenAd::LoadUnit(const std::string& adUnitId) {
    IsRewarded() ? m_networks.ads.LoadRewardedAd(adUnitId) : m_networks.ads.LoadInterstitial(adUnitId);
}

void FullscreenAd::SetFloor(const std::string& adUnitId, const std::string& floor) {
    auto& mediation = Get<Platform::MaxSdk>();
    if (IsRewarded()) {
        mediation.SetRewardedAdExtraParameter(adUnitId, BidFloorKey, floor);
    } else {
        mediation.SetInterstitialExtraParameter(adUnitId, BidFloorKey, floor);
    }
}

// ---- Showing one

void FullscreenAd::StartShow() {
    m_isLoadingFlowFinished = false;
    ++m_showNumber;
    m_afterLostShow.EndAll();
    m_afterLostShow.Run(LoadAfterLostShow());
    const AdsShowPayload& payload = m_listener.GetPayload();
    const std::string customData =
        m_networks.CreateCustomData(payload, m_eventIds.EventId(), m_info.value_or(AdElementInfo()), GetAdFloorRequestId());
    if (IsRewarded()) {
        m_networks.ads.ShowRewardedAd(UnitId(), payload.placement, customData);
    } else {
        m_networks.ads.ShowInterstitial(UnitId(), payload.placement, customData);
    }
}

// The next one is loaded when a show has ended, but the networks may never say so. Whoever still waits for it goes on waiting:
// perhaps it is there, and brings its reward.
Engine::Task<> FullscreenAd::LoadAfterLostShow() {
    co_await Get<Engine::Frame>().Seconds(LongestShow);
    m_listener.AdElementRetryLoad();
}

void FullscreenAd::Show() {
    if (IsReady()) StartShow();
}

Engine::Task<bool> FullscreenAd::ShowAsync() {
    if (!IsReady()) co_return false;
    m_isShowOver = m_isShowSuccess = false;
    StartShow();
    const int32_t number = m_showNumber;
    co_await Get<Engine::Frame>().Until([this, number] { return m_isShowOver || m_showNumber != number; });
    // What is told after the next one has begun is about that one.
    if (m_showNumber != number) co_return false;
    co_return m_isShowSuccess;
}

// ---- What the networks tell. It counts for whatever this format does, wherever it was loaded from.

void FullscreenAd::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_analytics.LogAdsLoaded(ad, m_type, m_callback);
    m_info = CreateAdElementInfo(adUnitId, ad, Get<AdUnitNameBuilder>().BuildAdUnitName(m_type));
    m_listener.AdElementLoadCompleted();
    m_isLoadingFlowFinished = true;
}

void FullscreenAd::OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) {
    ReportFailedLoad(adUnitId, error);
    m_listener.AdElementLoadFailed();
}

void FullscreenAd::OnAdDisplayedEvent(const std::string&, const MaxAdInfo&) {
    if (!IsRewarded()) m_isShowSuccess = true;
}

void FullscreenAd::OnAdDisplayFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error, const MaxAdInfo& ad) {
    if (IsReported(error)) {
        m_analytics.ReportFailedDisplay(m_type, adUnitId, m_eventIds.FailedEventId(), error, ad);
        m_eventIds.IncreaseFailedId();
    }
    m_isShowSuccess = false;
    EndShow();
    m_listener.AdElementRetryLoad();
}

void FullscreenAd::OnAdHiddenEvent(const std::string&, const MaxAdInfo&) {
    EndShow();
    m_listener.AdElementRetryLoad();
}

void FullscreenAd::ReportFailedLoad(const std::string& adUnitId, const MaxErrorInfo& error) {
    m_analytics.ReportFailedLoad(m_type, adUnitId, m_eventIds.FailedEventId(), error);
    m_eventIds.IncreaseFailedId();
}

}
