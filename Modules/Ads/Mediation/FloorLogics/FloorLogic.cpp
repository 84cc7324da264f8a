#include "Modules/Ads/Mediation/FloorLogics/FloorLogic.h"

#include "Modules/Ads/Mediation/MediationSettings.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

static constexpr const char* BidFloorKey = "vF8Sy";

FloorLogic::FloorLogic(const FullscreenAdContext& context)
    : ServiceUser(context.services), m_networks(context.networks), m_type(context.type), m_floorType(context.floorType),
      m_listener(context.listener) {}

std::vector<std::string> FloorLogic::GetUnitIds() const {
    return Get<AdNetworksSettings>().floors.GetAllIds(m_floorType, m_type, Get<Platform::Device>().platform);
}

void FloorLogic::LoadUnit(const std::string& adUnitId) {
    IsRewarded() ? m_networks.ads.LoadRewardedAd(adUnitId) : m_networks.ads.LoadInterstitial(adUnitId);
}

void FloorLogic::LoadAdWithFloor(const std::string& adUnitId, const std::string& floor) {
    auto& mediation = Get<Platform::MaxSdk>();
    if (IsRewarded()) {
        mediation.SetRewardedAdExtraParameter(adUnitId, BidFloorKey, floor);
    } else {
        mediation.SetInterstitialExtraParameter(adUnitId, BidFloorKey, floor);
    }
    LoadUnit(adUnitId);
}

}
