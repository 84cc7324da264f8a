#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// Most running events keep their dates and some other settings even if the configuration changes.
namespace Game::Services::Configuration {

struct WeekendRaceBotParams {
    // The rival finishes the race after a random time between these two.
    int32_t minTimeMinutes = 0;
    int32_t maxTimeMinutes = 0;
    int32_t minStageTimeMinutes = 0;  // minimum time for one level
    RECORD(WeekendRaceBotParams);
};

struct WeekendRaceAward {
    std::string id;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(WeekendRaceAward);
};

struct WeekendRaceStageConfig {
    int32_t levelsGoal = 0;
    std::vector<WeekendRaceAward> raceAwards;     // one entry per place, starting with the first
    std::vector<WeekendRaceBotParams> botParams;  // one entry per rival
    RECORD(WeekendRaceStageConfig);
};

// The player and the rivals race to be the first to win `levelsGoal` levels. A player who wins the race moves on to the
// next stage. A player who does not win it starts again at the first stage.
struct WeekendRaceConfig {
    int32_t minLevel = 0;
    WeeklyTime eventStart;
    WeeklyTime eventEnd;
    std::vector<WeekendRaceStageConfig> stages;
    RECORD(WeekendRaceConfig);

    Time::Schedule ToSchedule() const { return eventStart.Until(eventEnd); }
};

struct LavaQuestEventScheduleConfig {
    std::string type;  // "weekly"
    WeeklyTime startConfig;
    int32_t duration = 0;  // seconds
    RECORD(LavaQuestEventScheduleConfig);

    static bool CanParse(std::string_view member, std::string_view text);
    Time::Schedule ToSchedule() const;
};

// Only some of the rivals are shown as pictures. If `minDropsAmount` to `maxDropsAmount` rivals drop out at a step,
// `iconDropsAmount` pictures disappear. Only used if more than `BotsSettings::botIconsAmount` rivals are left.
struct BotsDropVisualMap {
    int32_t minDropsAmount = 0;
    int32_t maxDropsAmount = 0;
    int32_t iconDropsAmount = 0;
    RECORD(BotsDropVisualMap);
};

struct BotsSettings {
    int32_t totalBotsAmount = 0;
    int32_t botIconsAmount = 0;  // maximum number of rivals that are shown as pictures
    std::vector<BotsDropVisualMap> botsDropVisualMap;
    RECORD(BotsSettings);
};

// Range of the number of rivals who finish with the player.
struct BotsAtFinalSettings {
    int32_t minAmount = 0;
    int32_t maxAmount = 0;
    RECORD(BotsAtFinalSettings);
};

// Range of the share of rivals that drop out at one step. The values are fractions from 0 to 1, not percentages.
struct BotsDropRange {
    float minPercentage = 0;
    float maxPercentage = 0;
    RECORD(BotsDropRange);
};

struct StageSettings {
    std::optional<BotsAtFinalSettings> botsAtFinal;  // if missing, the value of the next stage that has one is used
    std::vector<BotsDropRange> botsDrop;             // one entry per step except the last
    RECORD(StageSettings);
};

struct LavaQuestEventConfig {
    std::string id;
    int32_t maxSteps = 0;                             // levels to win in a row
    std::vector<Rewards::ConfigRewardEntry> rewards;  // divided among all who finish
    LavaQuestEventScheduleConfig schedule;
    int32_t delayBetweenLosses = 0;  // seconds until the player can try again after a loss
    BotsSettings botsSettings;
    std::vector<StageSettings> stageSettings;  // one entry per stage; claiming the prize leads to the next stage
    RECORD(LavaQuestEventConfig);
};

// A run across the lava. Each won level is a step. A lost level ends the run, and rivals drop out at every step.
struct LavaQuestSystemConfig {
    int32_t minLevel = 0;
    std::vector<LavaQuestEventConfig> events;
    RECORD(LavaQuestSystemConfig);
};

// Images for the puzzle event. If no entry has the date on which the event starts, the entries are used in turn.
struct PuzzleEventDynamicAssetConfig {
    std::string date;  // start of the event: "03.14.2026"
    std::string variant;
    std::string assetKey;
    RECORD(PuzzleEventDynamicAssetConfig);
};

struct PuzzleEventSchedule {
    WeeklyTime start;
    int32_t durationSec = 0;
    RECORD(PuzzleEventSchedule);

    Time::Schedule ToSchedule() const { return start.For(std::chrono::seconds(durationSec)); }
};

struct ArtworkPartConfig {
    int32_t price = 0;  // in puzzle pieces
    RECORD(ArtworkPartConfig);
};

struct PuzzleEventAward {
    std::string id;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(PuzzleEventAward);
};

struct ArtworkConfig {
    std::string imageName;
    std::vector<ArtworkPartConfig> parts;
    PuzzleEventAward award;
    RECORD(ArtworkConfig);
};

struct GalleryConfig {
    std::vector<ArtworkConfig> artworkConfigs;
    RECORD(GalleryConfig);
};

// The player gets puzzle pieces for won levels and uses them to reveal pictures part by part.
struct PuzzleEventRemoteConfig {
    int32_t minLevel = 0;
    int32_t minNotifyLevel = 0;  // first level in which the event is announced
    std::vector<PuzzleEventDynamicAssetConfig> dynamicAssetConfig;
    PuzzleEventSchedule schedule;
    GalleryConfig galleryConfig;
    int32_t tokensGainPerWin = 0;
    RECORD(PuzzleEventRemoteConfig);
};

struct DiggingTokenOffer {
    bool enable = false;
    std::string id;
    std::vector<NamedReward> rewards;
    RECORD(DiggingTokenOffer);

    int32_t PrimaryAmount() const { return rewards.empty() ? 0 : rewards[0].amount; }
};

struct DiggingStageAwardConfig {
    std::string id;
    std::string icon;
    std::vector<NamedReward> rewards;
    RECORD(DiggingStageAwardConfig);
};

// The player digs for hidden objects. Each tap on a cell costs a spade, which the configuration calls a token.
struct DiggingConfig {
    int32_t minLevel = 0;
    std::vector<WeeklySchedule> schedule;
    int32_t diggingTokenAmountTutorial = 0;
    int32_t diggingTokenAmountStart = 0;
    int32_t diggingTokenAmountWin = 0;
    std::vector<DiggingTokenOffer> diggingTokenOffer;
    std::vector<DiggingStageAwardConfig> stageAwards;
    std::string dynamicAssetVariant;  // selects the asset that contains the stages
    RECORD(DiggingConfig);

    // Uses only the first schedule. "biweekly" means every second week.
    Time::Schedule ToSchedule() const;
    const DiggingTokenOffer* PrimaryOffer() const { return diggingTokenOffer.empty() ? nullptr : &diggingTokenOffer[0]; }
};

struct ResourceAwardConfig {
    int32_t resourceTarget = 0;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(ResourceAwardConfig);
};

struct TreasureAwardConfig {
    std::string type;      // "free", "rewarded" (for watching an ad) or "paid"
    std::string id;        // of the product
    int32_t resource = 0;  // added to the progress bar
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(TreasureAwardConfig);
};

struct EndlessTreasureEventConfig {
    std::string id;
    std::string eventScreenType;  // "type2" selects the second layout
    bool resourceEnable = false;  // shows a progress bar with its own rewards
    std::vector<ResourceAwardConfig> resourceAwards;
    std::vector<TreasureAwardConfig> treasureAwards;  // claimed in this order
    RECORD(EndlessTreasureEventConfig);
};

// A chain of gifts. Each one is free, given for watching an ad, or for sale.
struct EndlessTreasureConfig {
    int32_t minLevel = 0;
    std::vector<WeeklySchedule> schedule;
    std::vector<EndlessTreasureEventConfig> events;
    RECORD(EndlessTreasureConfig);
};

}
