#include "Modules/Ads/AdUnitNameBuilder.h"

namespace Velmora::Ads {

std::string AdUnitNameBuilder::BuildAdUnitName(AdElementType type) const {
    const std::string name = m_nameWithPlatform + " " + std::string(Engine::NameOf(type));
    const std::string floor = type == AdElementType::Rewarded       ? m_rewardFloorName
                              : type == AdElementType::Interstitial ? m_interFloorName
                                                                    : std::string();
    return floor.empty() ? name : name + " " + floor;
}

void AdUnitNameBuilder::SetFloorName(std::string& name, int32_t floorIndex) {
    constexpr const char* names[] = {"High Floor", "Mid Floor", "No Floor"};
    if (floorIndex >= 0 && floorIndex < std::ssize(names)) name = names[floorIndex];
}

}
