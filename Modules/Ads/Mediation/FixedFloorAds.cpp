/*
 * Loads fullscreen ads whose places come from settings instead of a price request. NoFloorAd uses
 * one place, or a pair if optimised, and ControlFloorAd a place of its own. LevelsFloorAd starts
 * at index 0 and steps down on each no-fill; at the foot it waits and starts over, until its
 * delays run out and the listener is told.
 */
#include "Modules/Ads/Mediation/FixedFloorAds.h"

#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Ads::Mediation {

static const std::string& PlatformOf(Engine::Container& services) { return services.Get<Platform::Device>().platform; }

// ---- Any price

OptimizedUnitIds NoFloorAd::DualTrack() const {
    const auto& units = Get<IUnitsIdsProvider>();
    const auto ids = IsRewarded() ? units.TryGetOptimizedRewardedUnitIds() : units.TryGetOptimizedInterstitialUnitIds();
    // Without a configured pair both ids are empty, which the callers take as the sign that there
    // is none.
    return ids.value_or(OptimizedUnitIds());
}

std::string NoFloorAd::UnitId() const {
    if (m_isOptimized) return DualTrack().dynamicId;
    const auto& units = Get<IUnitsIdsProvider>();
    return IsRewarded() ? units.GetNoFloorRewardUnitId() : units.GetNoFloorInterstitialUnitId();
}

std::vector<std::string> NoFloorAd::GetUnitIds() const {
    if (!m_isOptimized) return Get<AdNetworksSettings>().unitIds.Of(Type()).GetAllIds(PlatformOf(Services()));
    const auto [dynamicId, fallbackId] = DualTrack();
    if (dynamicId.empty()) return {};
    // With the same id in both roles it is listed once.
    return dynamicId == fallbackId ? std::vector{dynamicId} : std::vector{dynamicId, fallbackId};
}

void NoFloorAd::InternalInit() {
    const OptimizedUnitIds ids = DualTrack();
    if (!ids.dynamicId.empty()) {
        // The pair is handed over even when optimisation is off, together with the flag that says
        // so. A missing pair is an error only when it is on.
        Network().Initialize(Type(), m_isOptimized, ids);
    } else if (m_isOptimized) {
        Get<Logging::IAdsLogger>().Error("[NoFloorAd] There are no places for the optimiser, {0}", Type());
    }
}

// ---- A place of its own

ControlFloorAd::ControlFloorAd(const FullscreenAdContext& context)
    : FullscreenAd(context),
      m_unitId(Get<AdNetworksSettings>().floors.Levels(context.type).Of(PlatformOf(Services()))->controlFloorKey) {}

// ---- A ladder

LevelsFloorAd::LevelsFloorAd(const FullscreenAdContext& context)
    : FullscreenAd(context),
      m_levelKeys(Get<AdNetworksSettings>().floors.Levels(context.type).Of(PlatformOf(Services()))->levelKeys),
      m_retryDelayMs(Get<AdNetworksSettings>().floors.Levels(context.type).retrySeconds),
      m_retries(Get<Engine::Frame>().Errors()) {}

void LevelsFloorAd::Load() {
    // A load from outside gets the full number of retries again; the restarts in RetryOnLoadFailed
    // call TryLoadLevel directly and keep the count.
    m_retryNum = 0;
    TryLoadLevel(0);
}

void LevelsFloorAd::TryLoadLevel(int32_t index) {
    // Without a ladder there is no element at index 0 to read.
    if (m_levelKeys.empty()) return Listener().AdElementLoadFailed();
    // UnitId returns this, so it must not name the ad of an earlier level while a new one loads.
    m_loadedUnitId.clear();
    m_currentFloorIndex = index;
    auto& names = Get<AdUnitNameBuilder>();
    IsRewarded() ? names.SetRewardFloorName(index) : names.SetInterFloorName(index);
    Get<AdsStatesService>().SetFloorState(Type(), index);
    LoadUnit(m_levelKeys[static_cast<size_t>(index)]);
}

void LevelsFloorAd::OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) {
    m_loadedUnitId = adUnitId;
    FullscreenAd::OnAdLoadedEvent(adUnitId, ad);
}

void LevelsFloorAd::OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) {
    if (error.code != MaxErrorInfo::NoFill) return FullscreenAd::OnAdLoadFailedEvent(adUnitId, error);
    // With three places, no-fills lead from 0 to 1 to 2; one at 2 is reported and starts the
    // retry.
    if (HasLowerFloor()) return TryLoadLevel(m_currentFloorIndex + 1);
    ReportFailedLoad(adUnitId, error);
    m_retries.Run(RetryOnLoadFailed());
}

// The last of the delays is never used.
Engine::Task<> LevelsFloorAd::RetryOnLoadFailed() {
    // Three delays allow two waits, then the listener hears of the failure and the count returns
    // to 0. With one delay or none it hears at once.
    if (m_retryNum + 1 < m_retryDelayMs.size()) {
        co_await Get<Engine::Frame>().Seconds(m_retryDelayMs[m_retryNum++] / 1000.0);
        TryLoadLevel(0);
    } else {
        m_retryNum = 0;
        Listener().AdElementLoadFailed();
    }
}

}
