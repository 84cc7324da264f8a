#include "Game/Services/Foundation/Configuration/Sections/Ads.h"

#include <algorithm>

namespace Game::Services::Configuration {

RECORD_MEMBERS(ApplovinAdData, "Game.Services.Configuration.ApplovinAdData", key, default_value)
RECORD_MEMBERS(ApplovinData, "Game.Services.Configuration.ApplovinData", _inter_ads_timeout, _ad_minimum_level)
RECORD_MEMBERS(AdsFloorConfig, "Game.Services.Configuration.AdsFloorConfig", activateFloorLogic, interstitialFloorType,
               rewardedFloorType, dynamic)
RECORD_MEMBERS(LevelBucketRange, "Game.Services.Configuration.LevelBucketRange", minLevel, maxLevel)
RECORD_MEMBERS(LevelBucketInterConfig, "Game.Services.Configuration.LevelBucketInterConfig", bucketRange, interCooldown,
               interWelcomeCooldown, interRewardedCooldown)
RECORD_MEMBERS(AdsLevelDifficultyData, "Game.Services.Configuration.AdsLevelDifficultyData", levelDifficulty, intersCount)
RECORD_MEMBERS(LevelBucketAdsBreakConfig, "Game.Services.Configuration.LevelBucketAdsBreakConfig", bucketRange, timeOutSec,
               adsLevelDifficulties)
RECORD_MEMBERS(LevelBucketRvLimitConfig, "Game.Services.Configuration.LevelBucketRvLimitConfig", bucketRange, rewardType,
               limitEnabled, limitPerDay)
RECORD_MEMBERS(AdaptiveAdsConfig, "Game.Services.Configuration.AdaptiveAdsConfig", recomputeRvLimitOnLevelChange,
               generalInterBuckets, ingameInterBuckets, rvLimitBuckets)
RECORD_MEMBERS(AdsConfigs, "Game.Services.Configuration.AdsConfigs", interStart, interCooldown, bannerStart, onWinScreenAds,
               inGameBannerEnabled, interWelcomeCooldown, reviveBannerOff, interRewardedCooldown, reviveCounterEnable,
               adaptiveAds)
RECORD_MEMBERS(AdsBreakConfigs, "Game.Services.Configuration.AdsBreakConfigs", enable, minLevel, timeOutSec,
               triggerRestartStock, triggerMove, triggerCategory, minRemainingStepsPercent, adsLevelDifficulties)
RECORD_MEMBERS(AdsSettingsConfig, "Game.Services.Configuration.AdsSettingsConfig", defaultSelectActiveAds,
               defaultSelectProfitable, defaultShowSelectAnalytics, excludedNetworks, isExcludeNetworksLogicActive)
RECORD_MEMBERS(NeftaSetting, "Game.Services.Configuration.NeftaSetting", enableMediationOptimization)
RECORD_MEMBERS(AdsThirdPartySettings, "Game.Services.Configuration.AdsThirdPartySettings", neftaSetting)
RECORD_MEMBERS(PayerRvLimitPlacementConfig, "Game.Services.Configuration.PayerRvLimitPlacementConfig", placement,
               limitPerDay)
RECORD_MEMBERS(PayerRvLimitConfig, "Game.Services.Configuration.PayerRvLimitConfig", payerWindowDays, placementLimits)
RECORD_MEMBERS_BUT((m_disabledReasons), TechAnalyticsConfig, "Game.Services.Configuration.TechAnalyticsConfig",
                   isInterstitialFailedEnabled, isRewardedFailedEnabled, disabledInterstitialFailReasons)
RECORD_MEMBERS(ExcludedAnalyticsEvents, "Game.Services.Configuration.ExcludedAnalyticsEvents", eventsName, analyticsTypes)
RECORD_MEMBERS(AnalyticsEventFilterConfig, "Game.Services.Configuration.AnalyticsEventFilterConfig", excludedEvents)

bool TechAnalyticsConfig::IsInterstitialFailReasonEnabled(std::string_view reason) const {
    if (m_disabledReasons.empty()) m_disabledReasons = disabledInterstitialFailReasons;
    return reason.empty() || std::ranges::find(m_disabledReasons, reason) == m_disabledReasons.end();
}

}
