#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/AdsUnitIdsConfig.h"

// Settings of ads and of their analytics. Cooldowns are in seconds. Levels are counted from 1, as the player sees them.
namespace Game::Services::Configuration {

// The configuration contains these settings of the ad network, but the game does not use them.
struct ApplovinAdData {
    std::string key;
    int32_t default_value = 0;
    RECORD(ApplovinAdData);
};

struct ApplovinData {
    ApplovinAdData _inter_ads_timeout;
    ApplovinAdData _ad_minimum_level;
    RECORD(ApplovinData);
};

using Velmora::Ads::AdsUnitIdsConfig;
using Velmora::Ads::DynamicAdUnitConfig;
using Velmora::Ads::DynamicConfig;

// How the minimum price of an ad is found.
struct AdsFloorConfig {
    bool activateFloorLogic = false;
    // Values of the enum FloorType.
    int32_t interstitialFloorType = 0;
    int32_t rewardedFloorType = 0;
    DynamicConfig dynamic;
    RECORD(AdsFloorConfig);
};

struct LevelBucketRange {
    int32_t minLevel = 0;
    int32_t maxLevel = 0;  // below 1: no upper limit
    RECORD(LevelBucketRange);

    bool Contains(int32_t level) const { return level >= minLevel && (maxLevel < 1 || level <= maxLevel); }
};

struct LevelBucketInterConfig {
    std::optional<LevelBucketRange> bucketRange;
    int32_t interCooldown = 0;
    int32_t interWelcomeCooldown = 0;
    int32_t interRewardedCooldown = 0;
    RECORD(LevelBucketInterConfig);
};

struct AdsLevelDifficultyData {
    int32_t levelDifficulty = 0;  // value of the enum LevelDifficulty
    int32_t intersCount = 0;      // maximum number of ads within a level of this difficulty
    RECORD(AdsLevelDifficultyData);
};

struct LevelBucketAdsBreakConfig {
    std::optional<LevelBucketRange> bucketRange;
    int32_t timeOutSec = 0;
    std::vector<AdsLevelDifficultyData> adsLevelDifficulties;
    RECORD(LevelBucketAdsBreakConfig);
};

struct LevelBucketRvLimitConfig {
    std::optional<LevelBucketRange> bucketRange;
    std::string rewardType;  // "Revive", "Booster", "StarterBooster" or "Life"
    // If false, ads for "Life" are unlimited, but there are no ads for the other types.
    bool limitEnabled = false;
    int32_t limitPerDay = 0;
    RECORD(LevelBucketRvLimitConfig);
};

// Cooldowns and limits of ads that depend on the level. While the feature flag `AdaptiveAds` is on, they replace the
// cooldowns and limits that are the same for all levels. If no range in a list contains the level, the range with the
// highest end applies. An entry without a range applies only if no entry has one.
struct AdaptiveAdsConfig {
    bool recomputeRvLimitOnLevelChange = false;  // a changed limit also resets the count of ads watched today
    std::vector<LevelBucketInterConfig> generalInterBuckets;
    std::vector<LevelBucketAdsBreakConfig> ingameInterBuckets;
    std::vector<LevelBucketRvLimitConfig> rvLimitBuckets;
    RECORD(AdaptiveAdsConfig);
};

// All interstitial ads, including those within a level, and the banner.
struct AdsConfigs {
    int32_t interStart = 0;     // first level with interstitials
    int32_t interCooldown = 0;  // minimum time since the last ad or the start of the game
    int32_t bannerStart = 0;    // first level with a banner
    bool onWinScreenAds = false;
    bool inGameBannerEnabled = false;   // shows the banner only in levels, not on the main screen
    int32_t interWelcomeCooldown = 0;   // replaces `interCooldown` for the main screen's first request for an ad
    bool reviveBannerOff = false;       // hides the banner while a window for a lost level shows an offer
    int32_t interRewardedCooldown = 0;  // minimum time since the last rewarded ad
    bool reviveCounterEnable = false;   // shows how many more ads can be watched today to continue lost levels
    AdaptiveAdsConfig adaptiveAds;
    RECORD(AdsConfigs);
};

// Interstitial ads within a level.
struct AdsBreakConfigs {
    bool enable = false;
    int32_t minLevel = 0;
    int32_t timeOutSec = 0;  // minimum time between two interstitials within levels
    // Events that can trigger an ad: the stock is restored, a card is placed, a category is completed.
    bool triggerRestartStock = false;
    bool triggerMove = false;
    bool triggerCategory = false;
    int32_t minRemainingStepsPercent = 0;  // minimum share of the moves that must be left; below 1: no minimum
    std::vector<AdsLevelDifficultyData> adsLevelDifficulties;
    RECORD(AdsBreakConfigs);
};

// How the ad to show is chosen among several loaded ones.
struct AdsSettingsConfig {
    bool defaultSelectActiveAds = false;
    bool defaultSelectProfitable = false;
    bool defaultShowSelectAnalytics = false;
    std::vector<std::string> excludedNetworks;
    bool isExcludeNetworksLogicActive = false;
    RECORD(AdsSettingsConfig);
};

struct NeftaSetting {
    bool enableMediationOptimization = false;
    RECORD(NeftaSetting);
};

struct AdsThirdPartySettings {
    NeftaSetting neftaSetting;
    RECORD(AdsThirdPartySettings);
};

struct PayerRvLimitPlacementConfig {
    std::string placement;  // "OutOfMoves", "NoMoves", "NeedMoreLives", "Booster", "StarterBooster" or "ReviveMovesOffer"
    int32_t limitPerDay = 0;
    RECORD(PayerRvLimitPlacementConfig);
};

// Daily limits of rewarded ads for players who have bought something in the last `payerWindowDays` days.
struct PayerRvLimitConfig {
    int32_t payerWindowDays = 0;  // 0: these limits are not used
    std::vector<PayerRvLimitPlacementConfig> placementLimits;
    RECORD(PayerRvLimitConfig);
};

// Which ad failures are reported.
struct TechAnalyticsConfig {
    bool isInterstitialFailedEnabled = false;
    bool isRewardedFailedEnabled = false;
    std::vector<std::string> disabledInterstitialFailReasons;
    RECORD(TechAnalyticsConfig);

    // The first non-empty list of disabled reasons is kept until the game ends, even if the configuration changes.
    bool IsInterstitialFailReasonEnabled(std::string_view reason) const;

private:
    mutable std::vector<std::string> m_disabledReasons;
};

struct ExcludedAnalyticsEvents {
    std::vector<std::string> eventsName;
    std::vector<std::string> analyticsTypes;  // names of AnalyticsType; if empty, the events are excluded from all services
    RECORD(ExcludedAnalyticsEvents);
};

struct AnalyticsEventFilterConfig {
    std::vector<ExcludedAnalyticsEvents> excludedEvents;
    RECORD(AnalyticsEventFilterConfig);
};

}
