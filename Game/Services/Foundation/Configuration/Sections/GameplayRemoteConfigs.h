#pragma once

#include "Engine/Records/OtherMembers.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Configuration/Sections/Application.h"
#include "Game/Services/Foundation/Configuration/Sections/Boosters.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Events.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Configuration/Sections/Meta.h"
#include "Game/Services/Foundation/Configuration/Sections/Offers.h"

namespace Engine {
class Container;
}

namespace Game::Services::Configuration {

// All settings that can be changed without releasing a new version of the game.
struct GameplayRemoteConfigs {
    ApplovinData applovinAds;
    AdsFloorConfig adsFloorConfig;
    AdsBreakConfigs adsBreakConfigs;
    AdsConfigs adsConfig;
    AdsSettingsConfig adsSettingsConfig;
    AdsThirdPartySettings adsThirdPartySettings;
    AvailableLocales availableLocales;
    RateUsConfig rateUsConfig;
    LevelMapFileNames levelMapFileNamesEn;
    LevelMapFileNames levelMapFileNamesDe;
    LevelMapFileNames levelMapFileNamesEs;
    LevelMapFileNames levelMapFileNamesFr;
    LevelMapFileNames levelMapFileNamesPt;
    LevelMapFileNames levelMapFileNamesIt;
    LevelMapFileNames levelMapFileNamesRu;
    LevelMapFileNames levelMapFileNamesJa;
    LevelMapFileNames levelMapFileNamesKo;
    LevelMapFileNames levelMapFileNamesZh;
    LevelMapFileNames levelMapFileNamesNl;
    LevelMapFileNames levelMapFileNamesTr;
    SoftCurrencyConfig softCurrencyConfig;
    ShopConfig shopConfig;
    StorePricesConfig storePricesConfig;
    ApplicationConfig application;
    LocalNotificationsConfig notificationsConfig;
    BoosterConfig boostersConfig;
    UpdatePopupConfig updatePopup;
    CompensationConfig resetGiftPopup;
    TechAnalyticsConfig techAnalytics;
    AnalyticsEventFilterConfig analyticsEventFilter;
    WinStreakConfig winStreakConfig;
    CoreLogicConfig coreLogicConfig;
    AnimationsConfig animationsConfig;
    ReviveBottomBoxConfig reviveBottomBoxConfig;
    StarterOfferConfig starterOfferConfig;
    DecoyOfferConfig decoyOfferConfig;
    PiggyBankConfig piggyBankConfig;
    MainWidgetsConfig mainWidgetsConfig;
    WeekendRaceConfig raceConfig;
    LiveOpsConfig liveOpsConfig;
    ContentDownloadConfig contentDownloadConfig;
    InGameStreakConfig inGameStreakConfig;
    PaywallConfig paywallConfig;
    DailyRewardsConfig dailyRewardsConfig;
    LivesConfig livesConfig;
    AdsUnitIdsConfig adsUnitIdsConfig;
    PopupsConfig liveOpsPopupsConfig;
    FeatureFlagsConfig featureFlags;
    DynamicDifficultyConfig dynamicDifficultyConfig;
    AnrWatchdogConfig anrWatchdogConfig;
    PaidRestoreConfig paidRestoreConfig;
    LockersConfig lockersConfig;
    MetaConfig metaConfig;
    MetaRegionCatalogConfig metaRegionCatalogConfig;
    MetaRegionBalanceConfigTable metaRegionBalanceConfigTable;
    CascadeEventsConfig cascadeEventsConfig;
    PuzzleEventRemoteConfig puzzleEventConfig;
    DynamicAssetsConfig dynamicAssetsConfig;
    TestDynamicFeatureConfig testDynamicFeatureConfig;
    RevivesMovesOfferConfig revivesMovesOffer;
    NoAdsPackContentConfig noAdsPackContentConfig;
    PremiumCoinsPackContentConfig premiumCoinsPackContentConfig;
    CoreVisualFeedbackConfig coreVisualFeedback;
    StarterBoosterConfig starterBoosterConfig;
    DiggingConfig diggingConfig;
    LavaQuestSystemConfig lavaQuestsConfig;
    SocialLoginConfig socialLogin;
    EndlessTreasureConfig endlessTreasureConfig;
    AppChargePaymentConfig appChargePaymentConfig;
    AlternativePaymentTuningConfig alternativePaymentTuning;
    PayerRvLimitConfig payerRvLimit;
    MissedValidMoveHintConfig missedValidMoveHintConfig;
    BirthdayOfferConfig birthdayOfferConfig;
    Engine::OtherMembers others;  // sections that are registered by features; see FeatureSection
    RECORD(GameplayRemoteConfigs);

    // Defined in the .cpp file, so that the code for so many members is compiled only once.
    GameplayRemoteConfigs();
    GameplayRemoteConfigs(const GameplayRemoteConfigs&);
    GameplayRemoteConfigs(GameplayRemoteConfigs&&) noexcept;
    GameplayRemoteConfigs& operator=(const GameplayRemoteConfigs&);
    GameplayRemoteConfigs& operator=(GameplayRemoteConfigs&&) noexcept;
    ~GameplayRemoteConfigs();

    // The level files of a language, or the English ones if `locale` is unknown.
    const LevelMapFileNames& GetLevelMapFileNamesForLocale(std::string_view locale) const;
};

// Registers each section of the GameplayRemoteConfigs under its own type, so that a class can get one section without
// including the others.
void RegisterSections(Engine::Container& container);

}
