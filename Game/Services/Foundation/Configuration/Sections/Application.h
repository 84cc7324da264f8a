#pragma once

#include <string>
#include <vector>

#include "Engine/Frame/Clock.h"
#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// The application around the game.
namespace Game::Services::Configuration {

struct ApplicationConfig {
    bool contactUsEnabled = false;
    int32_t offlineLevels = 0;  // levels that can be played without a connection, one after another
    bool useNewUI = false;
    int32_t mainScreenFlowMinLevel = 0;  // levels that have to be won before the main screen shows what is new
    bool mainScreenFlowEnable = false;
    RECORD(ApplicationConfig);
};

// Asks how the player likes the game.
struct RateUsConfig {
    bool enable = false;
    std::vector<int32_t> levelsShow;  // after so many won levels
    bool contactUs = false;           // whoever is not pleased can write to us
    bool rateUsStars = false;
    std::vector<int32_t> starEqualClose;  // with so many stars the window just closes
    std::vector<int32_t> starNoRepeat;    // with so many stars it does not come back
    RECORD(RateUsConfig);
};

// Versions of the application below which the player is asked or made to get a newer one.
struct UpdatePopupConfig {
    std::string forcedUpdateIOS;
    std::string forcedUpdateAndroid;
    // When there are no more levels for the version that the player has.
    std::string forcedUpdateNoContentIOS;
    std::string forcedUpdateNoContentAndroid;
    bool enableNative = false;  // the store's own window
    std::string softUpdateEnable;
    int32_t softUpdateCooldown = 0;  // seconds from one question to the next
    RECORD(UpdatePopupConfig);
};

struct Compensation {
    std::string version;
    NamedReward reward;
    RECORD(Compensation);
};

// A gift after an update that went wrong or took something away: that of the last version that the player has reached.
struct CompensationConfig {
    bool enable = false;
    std::vector<Compensation> updateVersions;
    RECORD(CompensationConfig);
};

// Signing in, and progress that is kept in the cloud.
struct SocialLoginConfig {
    bool enableSocialLogin = false;
    bool enableCloudSave = false;
    bool nativeSocialEnable = false;
    bool fbSocialEnable = false;
    bool uniqueSessionEnabled = false;  // an account plays on one device at a time
    // From which level on the player is reminded to sign in, and after how many levels again.
    int32_t minLevelForNotification = 0;
    std::vector<int32_t> levelPeriodForNotifications;
    int32_t syncCooldownSeconds = 30;
    int32_t maxUploadAttempts = 3;
    int32_t onboardingMaxLevel = 1;  // whoever is no further is new
    RECORD(SocialLoginConfig);
};

// A lost level costs a life. Lives come back with time, for coins, or for watching advertisements. Each purchase of a day
// costs the coefficient times more than the one before.
struct LivesConfig {
    bool enable = false;
    int32_t maxAmount = 0;
    int32_t lifeRestoreSec = 0;
    int32_t restoreAmountByTime = 1;
    bool canRestoreLivesByCurrency = false;
    int32_t restoreAmountByCurrency = 1;
    int32_t currencyCost = 0;
    float currencyCostCoefficient = 0;
    int32_t maxCurrencyCostMultiplyAmount = 0;  // after so many it gets no dearer
    bool canRestoreLivesByAds = false;
    int32_t restoreAmountByAds = 1;
    bool adsLimitEnable = false;
    int32_t adsLimitInDay = 0;
    bool showOfferBanner = false;
    int32_t minLevel = 0;
    RECORD(LivesConfig);
};

// Hours of the day, the second one no longer among them.
struct LocalNotificationTimeInterval {
    int32_t from = 0;
    int32_t to = 0;
    RECORD(LocalNotificationTimeInterval);

    bool IsWithinAllowed(Engine::LocalTime time) const;

    // The next time at which the interval begins, later than `time`.
    Engine::LocalTime GetNextAllowedStart(Engine::LocalTime time) const;
};

struct LocalNotificationPushData {
    std::string type;
    std::vector<std::string> id;         // texts of which one is taken
    std::vector<int32_t> timeIntervals;  // seconds after the player has left
    RECORD(LocalNotificationPushData);
};

struct LocalNotificationsConfig {
    bool localEnable = false;
    LocalNotificationTimeInterval timeIntervals;  // when the player may be disturbed
    std::vector<LocalNotificationPushData> pushes;
    RECORD(LocalNotificationsConfig);
};

// Watches whether the application still answers.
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

// Pictures of features that are downloaded, under the key by which the server knows them.
struct DynamicAssetsConfig {
    std::vector<DynamicFeatureAsset> assets;
    RECORD(DynamicAssetsConfig);
};

struct FeatureFlagDefinition {
    std::string key;
    bool enabled = false;
    RECORD(FeatureFlagDefinition);
};

// See FeatureFlagService.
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
