/*
 * Loads fullscreen ads with a price from the backend, and treats a device differently until an ad
 * from a supported network has loaded on it. Until then, ExecuteFliLogic asks with a revenue of 0
 * and may turn to the fallback unit without a price. Afterwards, ExecuteDynamicFloorLogic uses the
 * dynamic unit and a price based on earlier revenue. m_wasFliLoaded chooses between the two and is
 * kept in the preferences. DynamicV3FloorAd forwards the events of the mediation to
 * DynamicV3FloorLogic, which picks unit and price and loads through a callback.
 */
#include "Modules/Ads/Mediation/DynamicV3FloorAd.h"

namespace Velmora::Ads::Mediation {

using Engine::Task;
using Floor::DynamicV3FloorData;

// Each format has its own keys, so the history of rewarded ads does not affect that of
// interstitials.
DynamicV3FloorLogic::DynamicV3FloorLogic(const FullscreenAdContext& context, Units units, LoadAd load)
    : FloorLogic(context), m_units(std::move(units)), m_load(std::move(load)),
      m_keys(IsRewarded()
                 ? PlayerPrefsKeys{"Applovin_Dynamic_Rewarded_Fli_Was_Shown", "Applovin_Dynamic_Rewarded_AdRevenue",
                                   "Applovin_Dynamic_Rewarded_NetworkName"}
                 : PlayerPrefsKeys{"Applovin_Dynamic_Interstitial_Fli_Was_Shown", "Applovin_Dynamic_Interstitial_AdRevenue",
                                   "Applovin_Dynamic_Interstitial_NetworkName"}),
      m_work(Get<Engine::Frame>().Errors()) {}

// ---- What is remembered

void DynamicV3FloorLogic::Init() {
    LoadImpressionNumber();
    m_previousAdRevenue = static_cast<double>(m_preferences.GetFloat(m_keys.adRevenue));
    // SetFliWasLoaded writes the missing key, so this branch is not taken again at the next start.
    if (!m_preferences.Has(m_keys.fli) && m_impressionNumber >= 1) {
        // An older way has shown some on this device.
        SetFliWasLoaded();
        SetPreviousAd(m_previousAdRevenue, "DynamicV2_V3");
        return;
    }
    m_wasFliLoaded = m_preferences.GetInt(m_keys.fli) != 0;
    m_previouslyLoadedAdNetworkName = m_preferences.GetText(m_keys.adNetworkName);
}

void DynamicV3FloorLogic::SetFliWasLoaded() {
    m_wasFliLoaded = true;
    m_preferences.SetInt(m_keys.fli, 1);
    m_preferences.Save();
}

void DynamicV3FloorLogic::SetPreviousAd(double revenue, const std::string& networkName) {
    m_previousAdRevenue = revenue;
    m_previouslyLoadedAdNetworkName = networkName;
    // The preferences hold a float, so the revenue loses digits: 0.012 comes back as about
    // 0.0120000001.
    m_preferences.SetFloat(m_keys.adRevenue, static_cast<float>(revenue));
    m_preferences.SetText(m_keys.adNetworkName, networkName);
    m_preferences.Save();
}

// ---- Loading

void DynamicV3FloorLogic::Load() { m_work.Run(m_wasFliLoaded ? ExecuteDynamicFloorLogic() : ExecuteFliLogic()); }

Task<> DynamicV3FloorLogic::ExecuteFliLogic() {
    if (m_currentlySelectedUnitId.empty()) m_currentlySelectedUnitId = m_units.dynamicId;
    // Once the fallback unit is chosen, further loads stay with it and do not ask the backend,
    // until an ad from a supported network has loaded.
    if (m_currentlySelectedUnitId == m_units.fallbackId) {
        LoadFliAdWithoutFloor();
        co_return;
    }
    const DynamicV3FloorData reply = co_await RequestAdFloor(0, "fli", m_currentlySelectedUnitId);
    // A price alone is not enough: a reply with the price "5" and useFallback still leads to the
    // fallback unit without a price.
    if (reply.isSuccess && !reply.adFloor.empty() && !reply.useFallback) {
        LoadAdWithFloor(reply.adFloor);
    } else {
        LoadFliAdWithoutFloor();
    }
}

Task<> DynamicV3FloorLogic::ExecuteDynamicFloorLogic() {
    m_currentlySelectedUnitId = m_units.dynamicId;
    // Usually the price was already requested when the last ad was closed or a load found no ad.
    // It is not written to the preferences, so the first load of a run has to ask for it.
    if (m_adFloor.empty()) {
        co_await RequestAdFloor(m_previousAdRevenue, m_previouslyLoadedAdNetworkName, m_currentlySelectedUnitId);
    }
    LoadAdWithFloor(m_adFloor);
}

void DynamicV3FloorLogic::LoadAdWithFloor(const std::string& floor) {
    m_currentlySelectedUnitId = m_units.dynamicId;
    // The price goes as a pointer, because null means a load without a price.
    m_load(m_currentlySelectedUnitId, &floor);
}

void DynamicV3FloorLogic::LoadFliAdWithoutFloor() {
    m_currentlySelectedUnitId = m_units.fallbackId;
    m_load(m_currentlySelectedUnitId, nullptr);
}

Task<DynamicV3FloorData> DynamicV3FloorLogic::RequestAdFloor(double revenue, std::string networkName, std::string adUnitId) {
    const char* requestType = m_requestedAdFloorOnce ? "on_loading_success" : "initial";
    // Delays requests from the threshold on. If the retry service refuses, the reply has no price,
    // and ExecuteFliLogic then takes the fallback unit.
    if (m_impressionTry >= m_config.impTryThreshold && !co_await m_noFillRetry.TryStartRetry()) {
        co_return DynamicV3FloorData{};
    }
    Floor::DynamicV3FloorRequest request;
    request.revenue = GeneralTextOf(revenue);
    request.adSource = std::move(networkName);
    request.advertisementType = AdvertisementType();
    request.requestType = requestType;
    // Tells the backend which of the two ways is in use. After the first supported load it is at
    // least 1, even if no ad was shown yet. Before that it is 0, even if three ads from excluded
    // networks were shown.
    request.impressionNumber = m_wasFliLoaded ? std::max(m_impressionNumber, 1) : 0;
    request.impressionTry = m_impressionTry;
    request.adUnitId = std::move(adUnitId);
    request.sessionCounter = Get<Sessions::SessionService>().SessionNumber();
    // Set before the wait, so a request that fails is no longer "initial" when it is repeated.
    m_requestedAdFloorOnce = true;
    DynamicV3FloorData reply = co_await m_api.RequestV3Floor(std::move(request));
    if (reply.isSuccess && !reply.adFloor.empty()) {
        m_adFloor = reply.adFloor;
        m_requestId = reply.requestId;
    } else if (m_adFloor.empty() && m_wasFliLoaded) {
        m_adFloor = GeneralTextOf(FallbackFloor(revenue));
    }
    co_return reply;
}

Task<> DynamicV3FloorLogic::RequestAdFloorThenLoad() {
    // If this brings no new price, the old one stays in m_adFloor and Load uses it without asking
    // a second time.
    co_await RequestAdFloor(m_previousAdRevenue, m_previouslyLoadedAdNetworkName, m_currentlySelectedUnitId);
    Load();
}

// The first one ever is not kept waiting for long.
Task<> DynamicV3FloorLogic::RetryLogic() {
    const bool isNext = m_wasFliLoaded ? co_await m_exponentialErrorRetry.TryStartRetry()
                                       : co_await m_exponentialErrorRetry.TryStartFliRetry();
    if (isNext) Load();
}

// ---- What the networks tell

void DynamicV3FloorLogic::OnAdLoadedEvent(const Platform::MaxAdInfo& ad) {
    ResetTries();
    // Any loaded ad ends the series of failures, but one from an excluded network neither replaces
    // the remembered revenue nor ends the first way of loading.
    if (!IsSupportNetwork(ad.networkName)) return;
    SetPreviousAd(ad.revenue, ad.networkName);
    if (!m_wasFliLoaded) SetFliWasLoaded();
}

void DynamicV3FloorLogic::OnAdLoadFailedEvent(const MaxErrorInfo& error) {
    const bool isNoFill = IsNoFill(error);
    if (isNoFill) IncrementImpressionTry();
    // Before the first supported load, a no-fill failure only waits and loads again, because
    // ExecuteFliLogic decides for itself whether to ask. The try is counted in both cases.
    m_work.Run(isNoFill && m_wasFliLoaded ? RequestAdFloorThenLoad() : RetryLogic());
}

Task<> DynamicV3FloorLogic::OnAdHiddenEvent(std::string adUnitId, Platform::MaxAdInfo ad) {
    if (IsSupportNetwork(ad.networkName)) co_await RequestAdFloor(ad.revenue, ad.networkName, std::move(adUnitId));
}

// ---- The advertisement

DynamicV3FloorAd::DynamicV3FloorAd(const FullscreenAdContext& context)
    : FullscreenAd(context), m_logic(context, Units(),
                                     [this](const std::string& adUnitId, const std::string* floor) {
                                         if (floor) SetFloor(adUnitId, *floor);
                                         LoadUnit(adUnitId);
                                     }),
      m_work(Get<Engine::Frame>().Errors()) {}

// Runs while m_logic is still being built, so it may use only the base class and no members of
// this class.
DynamicV3FloorLogic::Units DynamicV3FloorAd::Units() const {
    const auto& units = Get<IUnitsIdsProvider>();
    if (IsRewarded()) {
        return {units.GetDynamicV3RewardedDynamicAdUnitId(), units.GetDynamicV3RewardedFallbackAdUnitId()};
    }
    return {units.GetDynamicV3InterstitialDynamicAdUnitId(), units.GetDynamicV3InterstitialFallbackAdUnitId()};
}

std::vector<std::string> DynamicV3FloorAd::GetUnitIds() const {
    return Get<AdNetworksSettings>().floors.DynamicV3(Type()).For(Get<Platform::Device>().platform).GetAllIds();
}

void DynamicV3FloorAd::InternalInit() {
    // The stored history must be known before the first load, because Load chooses its way by it.
    m_logic.Init();
    FullscreenAd::InternalInit();
}

void DynamicV3FloorAd::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    FullscreenAd::OnAdLoadedEvent(adUnitId, ad);
    m_logic.OnAdLoadedEvent(ad);
    if (m_logic.RequestedAdFloorOnce()) UpdateRequestId(m_logic.VelmoraServerAdFloorRequestId(), m_logic.AdFloor());
}

void DynamicV3FloorAd::OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) {
    Get<AdsStatesService>().SetState(Type(), AdsStates::LoadedFailed);
    // Unlike DynamicFloorAd, this one reports a failed load before it tries again.
    ReportFailedLoad(adUnitId, error);
    m_logic.OnAdLoadFailedEvent(error);
}

void DynamicV3FloorAd::OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_logic.IncrementImpressionNumberAndSave();
    FullscreenAd::OnAdDisplayedEvent(adUnitId, ad);
}

void DynamicV3FloorAd::OnAdHiddenEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    // The player does not wait for the backend.
    EndShow();
    m_work.Run(
        [this](const std::string& id, const MaxAdInfo& shown) -> Task<> {
            // The listener is told only after the request has ended, so that the next load can use
            // the new price.
            co_await m_logic.OnAdHiddenEvent(id, shown);
            Listener().AdElementRetryLoad();
        },
        adUnitId, ad);
}

}
