/*
 * Loads fullscreen ads with a lowest price named by the backend. DynamicFloorAd turns the events
 * of the mediation into loads, DynamicFloorLogic keeps the last price and what it was asked for
 * with, and FloorLogic supplies the counters, the delays and the test for a missing ad. The first
 * load has no price, because none has been asked for yet. Later prices are requested when an ad is
 * closed or when a load finds no ad.
 */
#include "Modules/Ads/Mediation/DynamicFloorAd.h"

#include <algorithm>
#include <charconv>

namespace Velmora::Ads::Mediation {

using Engine::Task;

// ---- What all of them do

FloorLogic::FloorLogic(const FullscreenAdContext& context)
    : ServiceUser(context.services), m_type(context.type), m_config(context.config.dynamic.Of(context.type)),
      m_exponentialErrorRetry(Get<Engine::Frame>(), Floor::DynamicExponentialRetry()),
      m_noFillRetry(Get<Engine::Frame>(), m_config.exponentialDelays.empty()
                                              ? Floor::DynamicExponentialRetry()
                                              : Floor::DynamicListRetry(m_config.exponentialDelays)) {}

// A missing ad has its own code, or it is hidden in a general load failure. In the second case the
// text must contain both parts, in upper or lower case: "Code: 204, No Fill" counts, "Code: 204"
// alone does not.
bool FloorLogic::IsNoFill(const MaxErrorInfo& error) {
    if (error.code != MaxErrorInfo::AdLoadFailed) return error.code == MaxErrorInfo::NoFill;
    std::string why = error.adLoadFailureInfo;
    std::ranges::transform(why, why.begin(), [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
    return why.find("code: 204") != std::string::npos && why.find("no fill") != std::string::npos;
}

// All of them go on counting where another one has stopped.
static const char* ImpressionNumberKey(AdElementType type) {
    return type == AdElementType::Rewarded ? "Applovin_Dynamic_Rewarded_ImpressionNumber"
                                           : "Applovin_Dynamic_ImpressionNumber";
}

// Must run before the first display. Otherwise counting would start at 0 and the next save would
// overwrite the stored number.
void FloorLogic::LoadImpressionNumber() { m_impressionNumber = m_preferences.GetInt(ImpressionNumberKey(m_type)); }

void FloorLogic::IncrementImpressionNumberAndSave() {
    m_preferences.SetInt(ImpressionNumberKey(m_type), ++m_impressionNumber);
    m_preferences.Save();
}

void FloorLogic::ResetTries() {
    m_exponentialErrorRetry.ResetRetryCount();
    m_noFillRetry.ResetRetryCount();
    // The ad to be loaded next is at its first try, so the first no-fill failure makes this 2.
    m_impressionTry = 1;
}

// Writes the shortest digits that give back the same number. The scientific form comes first only
// to learn the exponent: 0.25 gives "2.5e-01", so the exponent is -1 and the result is "0.25". For
// 0.00002 the exponent is -5, and the result is "2E-05".
std::string GeneralTextOf(double number) {
    char digits[400];
    const auto write = [&](std::chars_format format) {
        return std::string(digits, std::to_chars(digits, std::end(digits), number, format).ptr);
    };
    std::string text = write(std::chars_format::scientific);
    const size_t e = text.find('e');
    // Infinity and NaN have no exponent. Counting it as 0 makes them return in the fixed form,
    // before text[e] is used.
    const int exponent = e == std::string::npos ? 0 : std::stoi(text.substr(e + 1));
    if (exponent >= -4 && exponent < 15) return write(std::chars_format::fixed);
    text[e] = 'E';
    return text;
}

// ---- The price

Task<> DynamicFloorLogic::RequestAdFloor(double revenue, std::string networkName, std::string adUnitId) {
    // Stays "initial" until one request has run to its end, whether or not it brought a price.
    const char* requestType = m_requestData.updated ? "on_loading_success" : "initial";
    // With a threshold of 3, tries 1 and 2 ask at once, and try 3 first waits for the retry
    // service. If that refuses, nothing is asked and the last price stays.
    if (m_impressionTry >= m_config.impTryThreshold && !co_await m_noFillRetry.TryStartRetry()) co_return;

    const Floor::DynamicFloorData reply = co_await m_api.RequestFloor({.revenue = GeneralTextOf(revenue),
                                                                       .adSource = networkName,
                                                                       .advertisementType = AdvertisementType(),
                                                                       .requestType = requestType,
                                                                       .impressionNumber = m_impressionNumber,
                                                                       .impressionTry = m_impressionTry,
                                                                       .adUnitId = std::move(adUnitId)});
    if (reply.isSuccess && !reply.adFloor.empty()) {
        m_requestData.adFloor = reply.adFloor;
        m_requestData.requestId = reply.requestId;
    } else if (!m_requestData.updated) {
        // Only the first request falls back on the revenue; after later failures the last price
        // stays. With a multiplier of 1000, a revenue of 0.01 would give "10".
        m_requestData.adFloor = GeneralTextOf(FallbackFloor(revenue));
    }
    // Kept even if the backend named no price, because a load that finds no ad asks again with
    // these values.
    m_requestData.networkName = std::move(networkName);
    m_requestData.revenue = revenue;
    m_requestData.updated = true;
}

// ---- The advertisement

DynamicFloorAd::DynamicFloorAd(const FullscreenAdContext& context)
    : FullscreenAd(context), m_logic(context), m_work(Get<Engine::Frame>().Errors()) {}

std::string DynamicFloorAd::UnitId() const {
    const auto& units = Get<IUnitsIdsProvider>();
    return IsRewarded() ? units.GetDynamicRewardedDynamicUnitId() : units.GetDynamicInterstitialDynamicUnitId();
}

std::vector<std::string> DynamicFloorAd::GetUnitIds() const {
    return Get<AdNetworksSettings>().floors.Dynamic(Type()).For(Get<Platform::Device>().platform).GetAllIds();
}

// The count is read first, so that whatever the base class starts already finds it.
void DynamicFloorAd::InternalInit() {
    m_logic.LoadImpressionNumber();
    FullscreenAd::InternalInit();
}

void DynamicFloorAd::Load() {
    const DynamicRequestData& data = m_logic.RequestData();
    // The price has to be set before the load that it applies to.
    if (data.updated && !data.adFloor.empty()) SetFloor(UnitId(), data.adFloor);
    LoadUnit(UnitId());
}

void DynamicFloorAd::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    FullscreenAd::OnAdLoadedEvent(adUnitId, ad);
    m_logic.OnAdLoaded();
    const DynamicRequestData& data = m_logic.RequestData();
    if (data.updated) UpdateRequestId(data.requestId, data.adFloor);
}

// Loads again by itself, without a word to anybody.
void DynamicFloorAd::OnAdLoadFailedEvent(const std::string&, const MaxErrorInfo& error) {
    Get<AdsStatesService>().SetState(Type(), AdsStates::LoadedFailed);
    // Before the first price request there is no revenue or network to ask with, so even a no-fill
    // failure is only retried after a delay.
    if (m_logic.RequestData().updated && FloorLogic::IsNoFill(error)) {
        m_logic.IncrementImpressionTry();
        m_work.Run(RequestAdFloorThenLoad());
    } else {
        m_work.Run(RetryThenLoad());
    }
}

Task<> DynamicFloorAd::RequestAdFloorThenLoad() {
    const DynamicRequestData data = m_logic.RequestData();
    // The failed load brought no revenue of its own, so the values of the last request are used
    // again. Load follows even if no new price came.
    co_await m_logic.RequestAdFloor(data.revenue, data.networkName, UnitId());
    Load();
}

Task<> DynamicFloorAd::RetryThenLoad() {
    // The price stays as it is, since the error says nothing about it. If the retry service
    // refuses, no load follows from here.
    if (co_await m_logic.RetryLogic()) Load();
}

void DynamicFloorAd::OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_logic.IncrementImpressionNumberAndSave();
    FullscreenAd::OnAdDisplayedEvent(adUnitId, ad);
}

void DynamicFloorAd::OnAdHiddenEvent(const std::string&, const MaxAdInfo& ad) {
    // The player does not wait for the backend.
    EndShow();
    m_work.Run(HandleAdFloorRequest(ad));
}

// Takes the ad by value, because the task goes on after the event has ended.
Task<> DynamicFloorAd::HandleAdFloorRequest(MaxAdInfo shown) {
    if (m_logic.IsSupportNetwork(shown.networkName)) {
        co_await m_logic.RequestAdFloor(shown.revenue, shown.networkName, UnitId());
    }
    // Also reached for excluded networks. No price is asked for then, and the last one stays in
    // use.
    Listener().AdElementRetryLoad();
}

}
