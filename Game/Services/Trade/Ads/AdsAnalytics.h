#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Ads {

namespace AdFailReasons {
inline constexpr const char* AdsRemoved = "ads_removed";
inline constexpr const char* MinCondition = "min_condition";
inline constexpr const char* CooldownRvInter = "cooldown_rv_inter";
inline constexpr const char* WelcomeCooldown = "welcome_cooldown";
inline constexpr const char* Cooldown = "cooldown";
inline constexpr const char* ModuleNotReady = "module_not_ready";
inline constexpr const char* NoFill = "no_fill";
inline constexpr const char* MinConditionAdBreak = "min_condition_adbreak";
inline constexpr const char* CooldownAdBreak = "cooldown_adbreak";
inline constexpr const char* MinStepsLeftAdBreak = "min_steps_left_adbreak";
inline constexpr const char* MaxInterLimitAdBreak = "max_inter_limit_adbreak";
}

struct AdAnalyticsData {
    AdType adType = AdType::None;
    std::string placementName;
    std::string levelOrder;
    std::string levelId;
    std::string failReason;
    std::string failDetails;
};

class AdsAnalytics : Analytics::AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendShowAdsFailedEvent(const AdAnalyticsData& failure);
};

}
