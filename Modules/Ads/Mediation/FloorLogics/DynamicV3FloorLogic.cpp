#include "Modules/Ads/Mediation/FloorLogics/DynamicV3FloorLogic.h"

#include <algorithm>

#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Sessions/SessionService.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

using Engine::Task;
using Floor::DynamicV3FloorData;

DynamicV3FloorLogic::DynamicV3FloorLogic(const FullscreenAdContext& context)
    : BackendFloorLogic(context), m_dynamicId(Get<IUnitsIdsProvider>().GetUnitId(AdUnit::DynamicV3, m_type)),
      m_fallbackId(Get<IUnitsIdsProvider>().GetUnitId(AdUnit::DynamicV3Fallback, m_type)),
      m_keys(IsRewarded()
                 ? PlayerPrefsKeys{"Applovin_Dynamic_Rewarded_Fli_Was_Shown", "Applovin_Dynamic_Rewarded_AdRevenue",
                                   "Applovin_Dynamic_Rewarded_NetworkName"}
                 : PlayerPrefsKeys{"Applovin_Dynamic_Interstitial_Fli_Was_Shown", "Applovin_Dynamic_Interstitial_AdRevenue",
                                   "Applovin_Dynamic_Interstitial_NetworkName"}) {}

void DynamicV3FloorLogic::Init() {
    BackendFloorLogic::Init();
    m_requestData.revenue = static_cast<double>(m_preferences.GetFloat(m_keys.adRevenue));
    if (!m_preferences.Has(m_keys.fli) && m_impressionNumber >= 1) {
        // This device has already shown ads, usually with another floor logic. So the fallback is no longer needed. The
        // network of the last ad was not saved. The backend gets "DynamicV2_V3" in its place.
        SetFliWasLoaded();
        SetPreviousAd(m_requestData.revenue, "DynamicV2_V3");
        return;
    }
    m_wasFliLoaded = m_preferences.GetInt(m_keys.fli) != 0;
    m_requestData.networkName = m_preferences.GetText(m_keys.adNetworkName);
}

void DynamicV3FloorLogic::SetFliWasLoaded() {
    m_wasFliLoaded = true;
    m_preferences.SetInt(m_keys.fli, 1);
    m_preferences.Save();
}

void DynamicV3FloorLogic::SetPreviousAd(double revenue, const std::string& networkName) {
    m_requestData.revenue = revenue;
    m_requestData.networkName = networkName;
    m_preferences.SetFloat(m_keys.adRevenue, static_cast<float>(revenue));
    m_preferences.SetText(m_keys.adNetworkName, networkName);
    m_preferences.Save();
}

void DynamicV3FloorLogic::Load() { m_work.Run(m_wasFliLoaded ? ExecuteDynamicFloorLogic() : ExecuteFliLogic()); }

Task<> DynamicV3FloorLogic::ExecuteFliLogic() {
    if (m_currentlySelectedUnitId.empty()) m_currentlySelectedUnitId = m_dynamicId;
    if (m_currentlySelectedUnitId == m_fallbackId) {
        LoadFliAdWithoutFloor();
        co_return;
    }
    const DynamicV3FloorData reply = co_await RequestAdFloor(0, "fli", m_currentlySelectedUnitId);
    if (reply.isSuccess && !reply.adFloor.empty() && !reply.useFallback) {
        LoadFromDynamicUnit(reply.adFloor);
    } else {
        LoadFliAdWithoutFloor();
    }
}

Task<> DynamicV3FloorLogic::ExecuteDynamicFloorLogic() {
    m_currentlySelectedUnitId = m_dynamicId;
    if (m_requestData.adFloor.empty()) {
        Get<Logging::IAdsLogger>().Warning("[DynamicV3FloorLogic] {0} has no floor price yet, requesting one", m_type);
        co_await RequestAdFloor(m_requestData.revenue, m_requestData.networkName, m_currentlySelectedUnitId);
    }
    LoadFromDynamicUnit(m_requestData.adFloor);
}

void DynamicV3FloorLogic::LoadFromDynamicUnit(const std::string& floor) {
    m_currentlySelectedUnitId = m_dynamicId;
    LoadAdWithFloor(m_dynamicId, floor);
}

void DynamicV3FloorLogic::LoadFliAdWithoutFloor() {
    m_currentlySelectedUnitId = m_fallbackId;
    LoadUnit(m_fallbackId);
}

Task<DynamicV3FloorData> DynamicV3FloorLogic::RequestAdFloor(double revenue, std::string networkName, std::string adUnitId) {
    auto prepared = co_await PrepareRequest(revenue, std::move(networkName), std::move(adUnitId));
    if (!prepared) co_return DynamicV3FloorData{};
    Floor::DynamicV3FloorRequest request{std::move(*prepared)};
    request.impressionNumber = m_wasFliLoaded ? std::max(m_impressionNumber, 1) : 0;
    request.sessionCounter = Get<Sessions::SessionService>().SessionNumber();
    m_requestData.updated = true;
    DynamicV3FloorData reply = co_await m_api.RequestV3Floor(std::move(request));
    if (reply.isSuccess && !reply.adFloor.empty()) {
        m_requestData.adFloor = reply.adFloor;
        m_requestData.requestId = reply.requestId;
    } else if (m_requestData.adFloor.empty() && m_wasFliLoaded) {
        m_requestData.adFloor = GeneralTextOf(FallbackFloor(revenue));
    }
    co_return reply;
}

Task<> DynamicV3FloorLogic::RequestAdFloorThenLoad() {
    co_await RequestAdFloor(m_requestData.revenue, m_requestData.networkName, m_currentlySelectedUnitId);
    Load();
}

Task<> DynamicV3FloorLogic::RetryLogic() {
    const bool isNext = m_wasFliLoaded ? co_await m_exponentialErrorRetry.TryStartRetry()
                                       : co_await m_exponentialErrorRetry.TryStartFliRetry();
    if (isNext) Load();
}

void DynamicV3FloorLogic::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    BackendFloorLogic::OnAdLoadedEvent(adUnitId, ad);
    if (!IsSupportNetwork(ad.networkName)) return;
    SetPreviousAd(ad.revenue, ad.networkName);
    if (!m_wasFliLoaded) SetFliWasLoaded();
}

void DynamicV3FloorLogic::OnNoFill() {
    ++m_impressionTry;
    m_work.Run(m_wasFliLoaded ? RequestAdFloorThenLoad() : RetryLogic());
}

Task<> DynamicV3FloorLogic::OnAdHiddenEvent(std::string adUnitId, MaxAdInfo shown) {
    if (IsSupportNetwork(shown.networkName)) {
        co_await RequestAdFloor(shown.revenue, shown.networkName, std::move(adUnitId));
    }
}

}
