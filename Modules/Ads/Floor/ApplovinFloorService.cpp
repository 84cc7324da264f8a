#include "Modules/Ads/Floor/ApplovinFloorService.h"

namespace Velmora::Ads::Floor {

static constexpr const char* DisableAutoRetries = "disable_auto_retries";

FloorType ApplovinFloorService::Choose(AdElementType type, FloorType wanted) const {
    const bool needsKeys = wanted == FloorType::Levels || wanted == FloorType::Control;
    if (!needsKeys || m_settings.Levels(type).Of(m_device.platform)) return wanted;
    m_logger.Error("[ApplovinFloorService] There are no floor keys of {0} for this platform", type);
    return FloorType::NoFloor;
}

void ApplovinFloorService::Initialize(const AdsFloorLogicConfig& config) {
    const bool isActive = m_settings.enableFloorLogic && config.activateFloorLogic;
    m_interstitialFloorType =
        isActive ? Choose(AdElementType::Interstitial, config.interstitialFloorType) : FloorType::NoFloor;
    m_rewardedFloorType = isActive ? Choose(AdElementType::Rewarded, config.rewardedFloorType) : FloorType::NoFloor;
}

std::vector<std::string> ApplovinFloorService::UnitIdsOf(AdElementType type) const {
    const std::string& platform = m_device.platform;
    switch (TypeOf(type)) {
        case FloorType::NoFloor:
            return {};
        case FloorType::Levels:
            return m_settings.Levels(type).Of(platform)->levelKeys;
        case FloorType::Control:
            return {m_settings.Levels(type).Of(platform)->controlFloorKey};
        case FloorType::Dynamic:
            return m_settings.Dynamic(type).For(platform).GetAllIds();
        case FloorType::DynamicV3:
            return m_settings.DynamicV3(type).For(platform).GetAllIds();
        case FloorType::DynamicV4:
            return m_settings.DynamicV4(type).For(platform).GetAllIds();
    }
    return {};
}

void ApplovinFloorService::SetInterstitialExtraParams() {
    for (const std::string& id : UnitIdsOf(AdElementType::Interstitial)) {
        m_mediation.SetInterstitialExtraParameter(id, DisableAutoRetries, "true");
    }
}

void ApplovinFloorService::SetRewardedExtraParams() {
    for (const std::string& id : UnitIdsOf(AdElementType::Rewarded)) {
        m_mediation.SetRewardedAdExtraParameter(id, DisableAutoRetries, "true");
    }
}

}
