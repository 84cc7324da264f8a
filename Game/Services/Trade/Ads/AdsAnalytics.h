#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Ads {

// Why no advertisement was shown.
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

// How far one was loaded.
namespace AdFailDetails {
inline constexpr const char* InitializingSDK = "initializingSDK";
inline constexpr const char* Initializing = "initializing";
inline constexpr const char* Loading = "loading";
inline constexpr const char* LoadingFloorHigh = "loading_floor-high";
inline constexpr const char* LoadingFloorMid = "loading_floor-mid";
inline constexpr const char* LoadingFloorNo = "loading_floor-no";
inline constexpr const char* LoadedSuccess = "loaded_success";
inline constexpr const char* LoadedFailed = "loaded_failed";
}

struct AdAnalyticsData {
    AdType adType = AdType::None;
    std::string placementName;
    std::string levelOrder;
    std::string levelId;
    std::string failReason;
    std::string failDetails;
};

// Tells of advertisements that were not shown, as far as the configuration wants to hear of them.
class AdsAnalytics : Analytics::AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendShowAdsFailedEvent(const AdAnalyticsData& failure);
};

}
