#pragma once

#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

namespace Game::Services::Configuration {

struct ApplicationConfig {
    bool contactUsEnabled = false;
    int32_t offlineLevels = 0;  // levels that can be won in a row without a connection
    bool useNewUI = false;
    int32_t mainScreenFlowMinLevel = 0;  // once this many levels are won, every level leads back to the main screen
    bool mainScreenFlowEnable = false;
    RECORD(ApplicationConfig);
};

struct RateUsConfig {
    bool enable = false;
    std::vector<int32_t> levelsShow;      // numbers of won levels after which the window is shown
    bool contactUs = false;               // offers a contact form to players who do not give the best rating
    bool rateUsStars = false;             // the player gives one to five stars instead of answering yes or no
    std::vector<int32_t> starEqualClose;  // ratings after which the contact form is not offered
    std::vector<int32_t> starNoRepeat;    // ratings after which the window is never shown again
    RECORD(RateUsConfig);
};

// Minimum versions of the application.
struct UpdatePopupConfig {
    std::string forcedUpdateIOS;
    std::string forcedUpdateAndroid;
    // These two versions apply instead if there is no level left to play.
    std::string forcedUpdateNoContentIOS;
    std::string forcedUpdateNoContentAndroid;
    bool enableNative = false;       // the update is forced only if the store offers it
    std::string softUpdateEnable;    // players with an older version are asked to update, but can decline
    int32_t softUpdateCooldown = 0;  // minimum seconds between two such requests
    RECORD(UpdatePopupConfig);
};

struct Compensation {
    std::string version;
    NamedReward reward;
    RECORD(Compensation);
};

// Gifts that make up for faulty updates. The player gets the last gift in the list whose version is not newer than the
// application.
struct CompensationConfig {
    bool enable = false;
    std::vector<Compensation> updateVersions;
    RECORD(CompensationConfig);
};

struct SocialLoginConfig {
    bool enableSocialLogin = false;
    bool enableCloudSave = false;
    bool nativeSocialEnable = false;
    bool fbSocialEnable = false;
    bool uniqueSessionEnabled = false;                 // an account can be used on only one device at a time
    int32_t minLevelForNotification = 0;               // unused
    std::vector<int32_t> levelPeriodForNotifications;  // unused
    int32_t syncCooldownSeconds = 30;
    int32_t maxUploadAttempts = 3;
    // Players who have won at most this many levels and bought nothing count as new. When they sign in, the save in the
    // cloud replaces the one on the device without a question.
    int32_t onboardingMaxLevel = 1;
    RECORD(SocialLoginConfig);
};

// A lost level costs a life. Lives are restored over time, for coins or for watching ads. Each purchase for coins on
// the same day multiplies the price by the coefficient.
struct LivesConfig {
    bool enable = false;
    int32_t maxAmount = 0;
    int32_t lifeRestoreSec = 0;
    int32_t restoreAmountByTime = 1;
    bool canRestoreLivesByCurrency = false;
    int32_t restoreAmountByCurrency = 1;
    int32_t currencyCost = 0;
    float currencyCostCoefficient = 0;
    int32_t maxCurrencyCostMultiplyAmount = 0;  // the price rises at most this many times a day
    bool canRestoreLivesByAds = false;
    int32_t restoreAmountByAds = 1;
    bool adsLimitEnable = false;
    int32_t adsLimitInDay = 0;
    bool showOfferBanner = false;
    int32_t minLevel = 0;
    RECORD(LivesConfig);
};

// Hours of the day, from `from` up to but not including `to`.
struct LocalNotificationTimeInterval {
    int32_t from = 0;
    int32_t to = 0;
    RECORD(LocalNotificationTimeInterval);

    bool IsWithinAllowed(Engine::LocalTime time) const;

    Engine::LocalTime GetNextAllowedStart(Engine::LocalTime time) const;
};

struct LocalNotificationPushData {
    std::string type;
    std::vector<std::string> id;         // ids of the possible contents; see LocalNotificationsContent
    std::vector<int32_t> timeIntervals;  // only for "Reengagement": seconds from the scheduling to each notification
    RECORD(LocalNotificationPushData);
};

struct LocalNotificationsConfig {
    bool localEnable = false;
    LocalNotificationTimeInterval timeIntervals;  // hours in which notifications may be shown
    std::vector<LocalNotificationPushData> pushes;
    RECORD(LocalNotificationsConfig);
};

// Detects when the application stops responding.
struct AnrWatchdogConfig {
    bool crashOnAnr = false;
    bool enabled = false;
    int32_t resumeGraceSeconds = 2;
    int32_t timeoutSeconds = 5;
    RECORD(AnrWatchdogConfig);

    bool operator==(const AnrWatchdogConfig&) const = default;
};

struct DynamicFeatureAsset {
    std::string featureName;
    std::string variantName;
    std::string assetServiceKey;
    RECORD(DynamicFeatureAsset);
};

struct DynamicAssetsConfig {
    std::vector<DynamicFeatureAsset> assets;
    RECORD(DynamicAssetsConfig);
};

struct FeatureFlagDefinition {
    std::string key;
    bool enabled = false;
    RECORD(FeatureFlagDefinition);
};

struct FeatureFlagsConfig {
    std::vector<FeatureFlagDefinition> definitions;
    RECORD(FeatureFlagsConfig);
};

struct TestDynamicFeatureConfig {
    std::string sceneAssetKey;
    std::string prefabVariantName;
    RECORD(TestDynamicFeatureConfig);
};

}
