/*
 * Decides which floor type each ad format uses and sets one mediation parameter on the ad units of
 * that choice. SetExtraParams reads the choice back through TypeOf, so it must run after
 * Initialize: before that both types are NoFloor, which has no ad unit ids, and the loops do
 * nothing.
 */
#include "Modules/Ads/Floor/ApplovinFloorService.h"

namespace Velmora::Ads::Floor {

static constexpr const char* DisableAutoRetries = "disable_auto_retries";

// Levels and Control need an entry for the platform, and ApplovinFloorSettings::GetAllIds relies
// on it being there. The dynamic types have keys for either platform, so they pass unchanged.
FloorType ApplovinFloorService::Choose(AdElementType type, FloorType wanted) const {
    const bool needsKeys = wanted == FloorType::Levels || wanted == FloorType::Control;
    if (!needsKeys || m_settings.Levels(type).Of(m_device.platform)) return wanted;
    m_logger.Error("[ApplovinFloorService] There are no floor keys of {0} for this platform", type);
    return FloorType::NoFloor;
}

void ApplovinFloorService::Initialize(const AdsFloorLogicConfig& config) {
    // Both the settings and the config must switch the logic on. Otherwise Choose is not called,
    // and missing keys are not logged.
    const bool isActive = m_settings.enableFloorLogic && config.activateFloorLogic;
    m_interstitialFloorType =
        isActive ? Choose(AdElementType::Interstitial, config.interstitialFloorType) : FloorType::NoFloor;
    m_rewardedFloorType = isActive ? Choose(AdElementType::Rewarded, config.rewardedFloorType) : FloorType::NoFloor;
}

void ApplovinFloorService::SetExtraParams() {
    const auto unitIdsOf = [this](AdElementType type) {
        return m_settings.GetAllIds(TypeOf(type), type, m_device.platform);
    };
    for (const std::string& id : unitIdsOf(AdElementType::Interstitial)) {
        m_mediation.SetInterstitialExtraParameter(id, DisableAutoRetries, "true");
    }
    for (const std::string& id : unitIdsOf(AdElementType::Rewarded)) {
        m_mediation.SetRewardedAdExtraParameter(id, DisableAutoRetries, "true");
    }
}

}
