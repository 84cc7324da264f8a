#pragma once

#include <string>

#include "Modules/Ads/AdElementType.h"

namespace Velmora::Ads {

// Builds readable names of ad units: "Quillbrook Android Interstitial Mid Floor".
class AdUnitNameBuilder {
public:
    AdUnitNameBuilder(const std::string& productName, const std::string& platform)
        : m_nameWithPlatform(productName + " " +
                             (platform == "ios"       ? "iOS"
                              : platform == "android" ? "Android"
                                                      : "Unknown")) {}

    std::string BuildAdUnitName(AdElementType type) const;

    // Add the floor price to the names: "High Floor" for index 0, "Mid Floor" for 1 and "No Floor" for 2.
    void SetRewardFloorName(int32_t floorIndex) { SetFloorName(m_rewardFloorName, floorIndex); }
    void SetInterFloorName(int32_t floorIndex) { SetFloorName(m_interFloorName, floorIndex); }

private:
    static void SetFloorName(std::string& name, int32_t floorIndex);

    const std::string m_nameWithPlatform;
    std::string m_rewardFloorName;
    std::string m_interFloorName;
};

}
