#include "Game/Services/Foundation/Configuration/Sections/Application.h"

namespace Game::Services::Configuration {

RECORD_MEMBERS(ApplicationConfig, "Game.Services.Configuration.ApplicationConfig", contactUsEnabled, offlineLevels, useNewUI,
               mainScreenFlowMinLevel, mainScreenFlowEnable)
RECORD_MEMBERS(RateUsConfig, "Game.Services.Configuration.RateUsConfig", enable, levelsShow, contactUs, rateUsStars,
               starEqualClose, starNoRepeat)
RECORD_MEMBERS(UpdatePopupConfig, "Game.Services.Configuration.UpdatePopupConfig", forcedUpdateIOS, forcedUpdateAndroid,
               forcedUpdateNoContentIOS, forcedUpdateNoContentAndroid, enableNative, softUpdateEnable, softUpdateCooldown)
RECORD_MEMBERS(Compensation, "Game.Services.Configuration.Compensation", version, reward)
RECORD_MEMBERS(CompensationConfig, "Game.Services.Configuration.CompensationConfig", enable, updateVersions)
RECORD_MEMBERS(SocialLoginConfig, "Game.Services.Configuration.SocialLoginConfig", enableSocialLogin, enableCloudSave,
               nativeSocialEnable, fbSocialEnable, uniqueSessionEnabled, minLevelForNotification,
               levelPeriodForNotifications, syncCooldownSeconds, maxUploadAttempts, onboardingMaxLevel)
RECORD_MEMBERS(LivesConfig, "Game.Services.Configuration.LivesConfig", enable, maxAmount, lifeRestoreSec,
               restoreAmountByTime, canRestoreLivesByCurrency, restoreAmountByCurrency, currencyCost,
               currencyCostCoefficient, maxCurrencyCostMultiplyAmount, canRestoreLivesByAds, restoreAmountByAds,
               adsLimitEnable, adsLimitInDay, showOfferBanner, minLevel)
RECORD_MEMBERS(LocalNotificationTimeInterval, "Game.Services.Configuration.LocalNotificationTimeInterval", from, to)
RECORD_MEMBERS(LocalNotificationPushData, "Game.Services.Configuration.LocalNotificationPushData", type, id, timeIntervals)
RECORD_MEMBERS(LocalNotificationsConfig, "Game.Services.Configuration.LocalNotificationsConfig", localEnable, timeIntervals,
               pushes)
RECORD_MEMBERS(AnrWatchdogConfig, "Game.Services.Configuration.AnrWatchdogConfig", crashOnAnr, enabled, resumeGraceSeconds,
               timeoutSeconds)
RECORD_MEMBERS(DynamicFeatureAsset, "Game.Services.Configuration.DynamicFeatureAsset", featureName, variantName,
               assetServiceKey)
RECORD_MEMBERS(DynamicAssetsConfig, "Game.Services.Configuration.DynamicAssetsConfig", assets)
RECORD_MEMBERS(FeatureFlagDefinition, "Game.Services.Configuration.FeatureFlagDefinition", key, enabled)
RECORD_MEMBERS(FeatureFlagsConfig, "Game.Services.Configuration.FeatureFlagsConfig", definitions)
RECORD_MEMBERS(TestDynamicFeatureConfig, "Game.Services.Configuration.TestDynamicFeatureConfig", sceneAssetKey,
               prefabVariantName)

static std::chrono::hours HourOf(Engine::LocalTime time) {
    return std::chrono::floor<std::chrono::hours>(time - std::chrono::floor<std::chrono::days>(time));
}

bool LocalNotificationTimeInterval::IsWithinAllowed(Engine::LocalTime time) const {
    return HourOf(time).count() >= from && HourOf(time).count() < to;
}

Engine::LocalTime LocalNotificationTimeInterval::GetNextAllowedStart(Engine::LocalTime time) const {
    const Engine::LocalTime start = std::chrono::floor<std::chrono::days>(time) + std::chrono::hours(from);
    return start > time ? start : start + std::chrono::days(1);
}

}
