#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Engine/Records/Record.h"
#include "Modules/Ads/AdsFloorLogicConfig.h"
#include "Modules/Ads/AdsUnitIdsConfig.h"

// Advertisements, and what is told about them. Cooldowns are seconds, levels are as the player counts them.
namespace Game::Services::Configuration {

// A setting of the advertisement network by its name there.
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

// How the lowest price for an advertisement is found.
struct AdsFloorConfig {
    bool activateFloorLogic = false;
    // The numbers of a FloorType.
    int32_t interstitialFloorType = 0;
    int32_t rewardedFloorType = 0;
    DynamicConfig dynamic;
    RECORD(AdsFloorConfig);
};

struct LevelBucketRange {
    int32_t minLevel = 0;
    int32_t maxLevel = 0;  // below 1: no end
    RECORD(LevelBucketRange);

    bool Contains(int32_t level) const { return level >= minLevel && (maxLevel < 1 || level <= maxLevel); }
};

struct LevelBucketInterConfig {
    LevelBucketRange bucketRange;
    int32_t interCooldown = 0;
    int32_t interWelcomeCooldown = 0;
    int32_t interRewardedCooldown = 0;
    RECORD(LevelBucketInterConfig);
};

struct AdsLevelDifficultyData {
    int32_t levelDifficulty = 0;  // a LevelDifficulty
    int32_t intersCount = 0;      // breaks in a level of that difficulty
    RECORD(AdsLevelDifficultyData);
};

struct LevelBucketAdsBreakConfig {
    LevelBucketRange bucketRange;
    int32_t timeOutSec = 0;
    std::vector<AdsLevelDifficultyData> adsLevelDifficulties;
    RECORD(LevelBucketAdsBreakConfig);
};

struct LevelBucketRvLimitConfig {
    LevelBucketRange bucketRange;
    std::string rewardType;  // "Revive", "Booster", "StarterBooster" or "Life"
    bool limitEnabled = false;
    int32_t limitPerDay = 0;
    RECORD(LevelBucketRvLimitConfig);
};

// Other values for certain levels, in place of those that hold for all.
struct AdaptiveAdsConfig {
    bool recomputeRvLimitOnLevelChange = false;
    std::vector<LevelBucketInterConfig> generalInterBuckets;
    std::vector<LevelBucketAdsBreakConfig> ingameInterBuckets;
    std::vector<LevelBucketRvLimitConfig> rvLimitBuckets;
    RECORD(AdaptiveAdsConfig);
};

// Advertisements between levels, and the banner.
struct AdsConfigs {
    int32_t interStart = 0;     // the first level after which one may come
    int32_t interCooldown = 0;  // from the last one
    int32_t bannerStart = 0;    // the first level with a banner
    bool onWinScreenAds = false;
    bool inGameBannerEnabled = false;
    int32_t interWelcomeCooldown = 0;  // from the start of the game
    bool reviveBannerOff = false;
    int32_t interRewardedCooldown = 0;  // from one that the player has asked for
    bool reviveCounterEnable = false;   // tells how often a level can still be continued for watching one
    AdaptiveAdsConfig adaptiveAds;
    RECORD(AdsConfigs);
};

// Advertisements within a level.
struct AdsBreakConfigs {
    bool enable = false;
    int32_t minLevel = 0;
    int32_t timeOutSec = 0;  // from one to the next
    // What may bring one: turning the waste over, a number of moves, a finished category.
    bool triggerRestartStock = false;
    bool triggerMove = false;
    bool triggerCategory = false;
    int32_t minRemainingStepsPercent = 0;  // of the moves have to be left; below 1: any
    std::vector<AdsLevelDifficultyData> adsLevelDifficulties;
    RECORD(AdsBreakConfigs);
};

// How one of several loaded advertisements is chosen.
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

// How many advertisements a day bring a reward to players who have bought something lately.
struct PayerRvLimitConfig {
    int32_t payerWindowDays = 0;  // 0: no limits
    std::vector<PayerRvLimitPlacementConfig> placementLimits;
    RECORD(PayerRvLimitConfig);
};

// Which failures of advertisements are reported.
struct TechAnalyticsConfig {
    bool isInterstitialFailedEnabled = false;
    bool isRewardedFailedEnabled = false;
    std::vector<std::string> disabledInterstitialFailReasons;
    RECORD(TechAnalyticsConfig);

    // Once there are disabled reasons, they stay so until the game ends, whatever the configuration says by then.
    bool IsInterstitialFailReasonEnabled(std::string_view reason) const;

private:
    mutable std::vector<std::string> m_disabledReasons;
};

struct ExcludedAnalyticsEvents {
    std::vector<std::string> eventsName;
    std::vector<std::string> analyticsTypes;  // the names of AnalyticsType; none: all of them
    RECORD(ExcludedAnalyticsEvents);
};

// Events that are kept from some of those who get the others.
struct AnalyticsEventFilterConfig {
    std::vector<ExcludedAnalyticsEvents> excludedEvents;
    RECORD(AnalyticsEventFilterConfig);
};

}
