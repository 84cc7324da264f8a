#include "Modules/Ads/Mediation/FullscreenAd.h"

#include "Modules/Ads/AdUnitNameBuilder.h"

namespace Velmora::Ads::Mediation {

static constexpr double LongestShowSeconds = 180;

FullscreenAd::FullscreenAd(const FullscreenAdContext& context, std::unique_ptr<FloorLogic> floor)
    : ServiceUser(context.services), m_networks(context.networks), m_type(context.type), m_listener(context.listener),
      m_floor(std::move(floor)), m_afterLostShow(Get<Engine::Frame>().Errors()),
      m_loadingNext(Get<Engine::Frame>().Errors()) {}

bool FullscreenAd::IsReady() const {
    const std::string id = m_floor->UnitId();
    if (id.empty() || !(m_isLoadingFlowFinished || m_floor->IsIgnoreLoadingBlockFlow())) return false;
    return IsRewarded() ? m_networks.ads.IsRewardedAdReady(id) : m_networks.ads.IsInterstitialReady(id);
}

void FullscreenAd::Init(IAdsInfoUpdateCallback& callback) {
    m_callback = &callback;
    const auto listen = [this](auto& event, auto handler) { m_listening.push_back(event.Subscribe(std::move(handler))); };
    Platform::AdCallbacks& callbacks = IsRewarded() ? m_networks.ads.rewarded : m_networks.ads.interstitial;
    listen(callbacks.OnAdLoadedEvent, [this](const auto& id, const auto& ad) { OnAdLoadedEvent(id, ad); });
    listen(callbacks.OnAdLoadFailedEvent, [this](const auto& id, const auto& error) { OnAdLoadFailedEvent(id, error); });
    listen(callbacks.OnAdDisplayedEvent, [this](const auto& id, const auto& ad) { OnAdDisplayedEvent(id, ad); });
    listen(callbacks.OnAdDisplayFailedEvent,
           [this](const auto& id, const auto& error, const auto& ad) { OnAdDisplayFailedEvent(id, error, ad); });
    listen(callbacks.OnAdHiddenEvent, [this](const auto& id, const auto& ad) { OnAdHiddenEvent(id, ad); });
    listen(callbacks.OnAdReceivedRewardEvent, [this](const auto&, const auto&) { m_isShowOver = m_isShowSuccess = true; });
    m_floor->Init();
}

Analytics::EventValues FullscreenAd::GetAdNeededAnalyticsParams(const std::string& placement) {
    auto values = ConstructAddNeeded(placement, ElementInfo(), m_eventIds.EventId());
    m_eventIds.IncreaseId();
    return values;
}

void FullscreenAd::StartShow() {
    m_isLoadingFlowFinished = false;
    ++m_showNumber;
    m_afterLostShow.EndAll();
    m_afterLostShow.Run(LoadAfterLostShow());
    const AdsShowPayload& payload = m_listener.GetPayload();
    const std::string customData = m_networks.CreateCustomData(
        payload, m_eventIds.EventId(), m_info.value_or(AdElementInfo()), m_floor->GetAdFloorRequestId());
    if (IsRewarded()) {
        m_networks.ads.ShowRewardedAd(m_floor->UnitId(), payload.placement, customData);
    } else {
        m_networks.ads.ShowInterstitial(m_floor->UnitId(), payload.placement, customData);
    }
}

// Loads the next ad even if the networks never report that the shown ad was closed. ShowAsync continues to wait,
// because the shown ad may still be on the screen and bring its reward.
Engine::Task<> FullscreenAd::LoadAfterLostShow() {
    co_await Get<Engine::Frame>().Seconds(LongestShowSeconds);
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
    // Another ad is being shown by now, so `m_isShowSuccess` belongs to that ad.
    if (m_showNumber != number) co_return false;
    co_return m_isShowSuccess;
}

void FullscreenAd::EndShow() {
    m_isShowOver = true;
    m_afterLostShow.EndAll();
}

void FullscreenAd::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_analytics.LogAdsLoaded(ad, m_type, m_callback);
    m_info = CreateAdElementInfo(adUnitId, ad, Get<AdUnitNameBuilder>().BuildAdUnitName(m_type));
    m_listener.AdElementLoadCompleted();
    m_isLoadingFlowFinished = true;
    m_floor->OnAdLoadedEvent(adUnitId, ad);
    m_info->UpdateRequestId(m_floor->GetAdFloorRequestId(), m_floor->AdFloor());
}

void FullscreenAd::OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) {
    if (m_floor->IsReportedToAnalytics(error)) {
        m_analytics.ReportFailedLoad(m_type, adUnitId, m_eventIds.FailedEventId(), error);
        m_eventIds.IncreaseFailedId();
    }
    m_floor->OnAdLoadFailedEvent(error);
}

void FullscreenAd::OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_floor->OnAdDisplayedEvent(adUnitId, ad);
    if (!IsRewarded()) m_isShowSuccess = true;
}

void FullscreenAd::OnAdDisplayFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error, const MaxAdInfo& ad) {
    if (m_floor->IsReportedToAnalytics(error)) {
        m_analytics.ReportFailedDisplay(m_type, adUnitId, m_eventIds.FailedEventId(), error, ad);
        m_eventIds.IncreaseFailedId();
    }
    m_isShowSuccess = false;
    EndShow();
    m_listener.AdElementRetryLoad();
}

void FullscreenAd::OnAdHiddenEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    EndShow();
    m_loadingNext.Run(LoadNext(adUnitId, ad));
}

Engine::Task<> FullscreenAd::LoadNext(std::string shownUnitId, MaxAdInfo shown) {
    co_await m_floor->OnAdHiddenEvent(std::move(shownUnitId), std::move(shown));
    m_listener.AdElementRetryLoad();
}

}
