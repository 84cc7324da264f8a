#pragma once

#include <string>

#include "Modules/Ads/AdElementType.h"

namespace Velmora::Ads {

// How people call a place for advertisements: "Quillbrook Android Interstitial Mid Floor".
class AdUnitNameBuilder {
public:
    AdUnitNameBuilder(const std::string& productName, const std::string& platform)
        : m_nameWithPlatform(productName + " " +
                             (platform == "ios"       ? "iOS"
                              : platform == "android" ? "Android"
                                                      : "Unknown")) {}

    std::string BuildAdUnitName(AdElementType type) const;

    // What is loaded next stands on this rung of the ladder of prices; others than the upper three change nothing.
    void SetRewardFloorName(int32_t floorIndex) { SetFloorName(m_rewardFloorName, floorIndex); }
    void SetInterFloorName(int32_t floorIndex) { SetFloorName(m_interFloorName, floorIndex); }

private:
    static void SetFloorName(std::string& name, int32_t floorIndex);

    const std::string m_nameWithPlatform;
    std::string m_rewardFloorName;
    std::string m_interFloorName;
};

}
