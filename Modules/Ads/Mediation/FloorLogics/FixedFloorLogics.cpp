#include "Modules/Ads/Mediation/FloorLogics/FixedFloorLogics.h"

#include "Engine/Frame/Frame.h"
#include "Modules/Ads/AdUnitNameBuilder.h"
#include "Modules/Ads/AdsStatesService.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Modules/Logging/ModuleLoggers.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

OptimizedUnitIds NoFloorLogic::DualTrack() const {
    return Get<IUnitsIdsProvider>().TryGetOptimizedUnitIds(m_type).value_or(OptimizedUnitIds());
}

std::string NoFloorLogic::UnitId() const {
    return m_isOptimized ? DualTrack().dynamicId : Get<IUnitsIdsProvider>().GetUnitId(AdUnit::NoFloor, m_type);
}

std::vector<std::string> NoFloorLogic::GetUnitIds() const {
    if (!m_isOptimized) return Get<AdNetworksSettings>().unitIds.Of(m_type).GetAllIds(Get<Platform::Device>().platform);
    const auto [dynamicId, fallbackId] = DualTrack();
    if (dynamicId.empty()) return {};
    return dynamicId == fallbackId ? std::vector{dynamicId} : std::vector{dynamicId, fallbackId};
}

void NoFloorLogic::Init() {
    const OptimizedUnitIds ids = DualTrack();
    if (!ids.dynamicId.empty()) {
        m_networks.Initialize(m_type, m_isOptimized, ids);
    } else if (m_isOptimized) {
        Get<Logging::IAdsLogger>().Error("[NoFloorLogic] No DualTrack ad units are configured for {0}", m_type);
    }
}

LevelsFloorLogic::LevelsFloorLogic(const FullscreenAdContext& context)
    : FloorLogic(context), m_levelKeys(GetUnitIds()),
      m_retryDelayMs(Get<AdNetworksSettings>().floors.Levels(m_type).retrySeconds),
      m_retries(Get<Engine::Frame>().Errors()) {}

void LevelsFloorLogic::Load() {
    m_retryNum = 0;
    TryLoadLevel(0);
}

void LevelsFloorLogic::TryLoadLevel(int32_t index) {
    if (m_levelKeys.empty()) return m_listener.AdElementLoadFailed();
    m_loadedUnitId.clear();
    m_currentFloorIndex = index;
    auto& names = Get<AdUnitNameBuilder>();
    IsRewarded() ? names.SetRewardFloorName(index) : names.SetInterFloorName(index);
    Get<AdsStatesService>().SetFloorState(m_type, index);
    LoadUnit(m_levelKeys[static_cast<size_t>(index)]);
}

void LevelsFloorLogic::OnAdLoadFailedEvent(const MaxErrorInfo& error) {
    if (error.code != MaxErrorInfo::NoFill) return m_listener.AdElementLoadFailed();
    if (HasLowerFloor()) return TryLoadLevel(m_currentFloorIndex + 1);
    m_retries.Run(RetryOnLoadFailed());
}

// AdElementLoadFailed has a delay of its own, so the last delay in the settings is not used.
Engine::Task<> LevelsFloorLogic::RetryOnLoadFailed() {
    if (m_retryNum + 1 < m_retryDelayMs.size()) {
        co_await Get<Engine::Frame>().Seconds(m_retryDelayMs[m_retryNum++] / 1000.0);
        TryLoadLevel(0);
    } else {
        m_retryNum = 0;
        m_listener.AdElementLoadFailed();
    }
}

}
