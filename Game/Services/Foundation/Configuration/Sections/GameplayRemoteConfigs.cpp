#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"

#include <algorithm>

#include "Engine/Composition/Container.h"
#include "Game/Services/Foundation/Configuration/FeatureSection.h"
#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Configuration {

#define SECTIONS                                                                                                            \
    applovinAds, adsFloorConfig, adsBreakConfigs, adsConfig, adsSettingsConfig, adsThirdPartySettings, availableLocales,    \
        rateUsConfig, levelMapFileNamesEn, levelMapFileNamesDe, levelMapFileNamesEs, levelMapFileNamesFr,                   \
        levelMapFileNamesPt, levelMapFileNamesIt, levelMapFileNamesRu, levelMapFileNamesJa, levelMapFileNamesKo,            \
        levelMapFileNamesZh, levelMapFileNamesNl, levelMapFileNamesTr, softCurrencyConfig, shopConfig, storePricesConfig,   \
        application, notificationsConfig, boostersConfig, updatePopup, resetGiftPopup, techAnalytics, analyticsEventFilter, \
        winStreakConfig, coreLogicConfig, animationsConfig, reviveBottomBoxConfig, starterOfferConfig, decoyOfferConfig,    \
        piggyBankConfig, mainWidgetsConfig, raceConfig, liveOpsConfig, contentDownloadConfig, inGameStreakConfig,           \
        paywallConfig, dailyRewardsConfig, livesConfig, adsUnitIdsConfig, liveOpsPopupsConfig, featureFlags,                \
        dynamicDifficultyConfig, anrWatchdogConfig, paidRestoreConfig, lockersConfig, metaConfig, metaRegionCatalogConfig,  \
        metaRegionBalanceConfigTable, cascadeEventsConfig, puzzleEventConfig, dynamicAssetsConfig,                          \
        testDynamicFeatureConfig, revivesMovesOffer, noAdsPackContentConfig, premiumCoinsPackContentConfig,                 \
        coreVisualFeedback, starterBoosterConfig, diggingConfig, lavaQuestsConfig, socialLogin, endlessTreasureConfig,      \
        appChargePaymentConfig, alternativePaymentTuning, payerRvLimit, missedValidMoveHintConfig, birthdayOfferConfig

RECORD_MEMBERS_BUT((others), GameplayRemoteConfigs, "Game.Services.Configuration.GameplayRemoteConfigs", SECTIONS)

template <class Section>
static void RegisterSection(Engine::Container& container, Section GameplayRemoteConfigs::* section) {
    container.Single<Section>([section](Engine::Container& c) {
        return std::shared_ptr<Section>(std::shared_ptr<void>(), &(c.Get<GameplayRemoteConfigs>().*section));
    });
}

void RegisterSections(Engine::Container& container) {
#define REGISTER_SECTION(name) RegisterSection(container, &GameplayRemoteConfigs::name);
    FOR_EACH(REGISTER_SECTION, SECTIONS)
}

void AddFeatureSections(Engine::Container& container, GameplayRemoteConfigs& configs) {
    for (const FeatureSection* section : container.All<FeatureSection>()) section->addTo(configs.others, section->name);
}

Engine::OtherMembers& FeatureSectionsOf(Engine::Container& container) {
    return container.Get<GameplayRemoteConfigs>().others;
}

GameplayRemoteConfigs::GameplayRemoteConfigs() = default;
GameplayRemoteConfigs::GameplayRemoteConfigs(const GameplayRemoteConfigs&) = default;
GameplayRemoteConfigs::GameplayRemoteConfigs(GameplayRemoteConfigs&&) noexcept = default;
GameplayRemoteConfigs& GameplayRemoteConfigs::operator=(const GameplayRemoteConfigs&) = default;
GameplayRemoteConfigs& GameplayRemoteConfigs::operator=(GameplayRemoteConfigs&&) noexcept = default;
GameplayRemoteConfigs::~GameplayRemoteConfigs() = default;

const LevelMapFileNames& GameplayRemoteConfigs::GetLevelMapFileNamesForLocale(std::string_view locale) const {
    const std::pair<std::string_view, const LevelMapFileNames&> languages[] = {
        {"en", levelMapFileNamesEn}, {"de", levelMapFileNamesDe}, {"es", levelMapFileNamesEs}, {"fr", levelMapFileNamesFr},
        {"pt", levelMapFileNamesPt}, {"it", levelMapFileNamesIt}, {"ru", levelMapFileNamesRu}, {"ja", levelMapFileNamesJa},
        {"ko", levelMapFileNamesKo}, {"zh", levelMapFileNamesZh}, {"nl", levelMapFileNamesNl}, {"tr", levelMapFileNamesTr},
    };
    const auto found = std::ranges::find_if(
        languages, [locale](const auto& language) { return Texts::EqualIgnoringCase(language.first, locale); });
    return found == std::end(languages) ? levelMapFileNamesEn : found->second;
}

}
