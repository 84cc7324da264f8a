#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Services/Foundation/Configuration/Sections/Common.h"

// Events that last some hours or days. Each takes over what it needs when it begins, so a change holds from the next one
// on.
namespace Game::Services::Configuration {

// A rival, whose race is planned when it begins. All are minutes.
struct WeekendRaceBotParams {
    // For the whole race.
    int32_t minTimeMinutes = 0;
    int32_t maxTimeMinutes = 0;
    int32_t minStageTimeMinutes = 0;  // no level takes it less
    RECORD(WeekendRaceBotParams);
};

struct WeekendRaceAward {
    std::string id;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(WeekendRaceAward);
};

struct WeekendRaceStageConfig {
    int32_t levelsGoal = 0;
    std::vector<WeekendRaceAward> raceAwards;     // by place
    std::vector<WeekendRaceBotParams> botParams;  // one for each rival
    RECORD(WeekendRaceStageConfig);
};

// Who wins so many levels first? Whoever wins a race goes on to the next stage.
struct WeekendRaceConfig {
    int32_t minLevel = 0;
    WeeklyTime eventStart;
    WeeklyTime eventEnd;
    std::vector<WeekendRaceStageConfig> stages;
    RECORD(WeekendRaceConfig);

    Time::Schedule When() const { return eventStart.Until(eventEnd); }
};

struct LavaQuestEventScheduleConfig {
    std::string type;  // "weekly"
    WeeklyTime startConfig;
    int32_t duration = 0;  // seconds
    RECORD(LavaQuestEventScheduleConfig);

    static bool Understands(std::string_view member, std::string_view text);
    Time::Schedule When() const;
};

// How many of the pictured rivals fall when so many fall in all.
struct BotsDropVisualMap {
    int32_t minDropsAmount = 0;
    int32_t maxDropsAmount = 0;
    int32_t iconDropsAmount = 0;
    RECORD(BotsDropVisualMap);
};

struct BotsSettings {
    int32_t totalBotsAmount = 0;
    int32_t botIconsAmount = 0;  // so many of them have a picture
    std::vector<BotsDropVisualMap> botsDropVisualMap;
    RECORD(BotsSettings);
};

struct BotsAtFinalSettings {
    int32_t minAmount = 0;
    int32_t maxAmount = 0;
    RECORD(BotsAtFinalSettings);
};

struct BotsDropRange {
    float minPercentage = 0;
    float maxPercentage = 0;
    RECORD(BotsDropRange);
};

struct StageSettings {
    std::optional<BotsAtFinalSettings> botsAtFinal;  // without it, those of the next stage hold
    std::vector<BotsDropRange> botsDrop;             // for each step
    RECORD(StageSettings);
};

struct LavaQuestEventConfig {
    std::string id;
    int32_t maxSteps = 0;                             // levels to win in a row
    std::vector<Rewards::ConfigRewardEntry> rewards;  // shared by all who get there
    LavaQuestEventScheduleConfig schedule;
    int32_t delayBetweenLosses = 0;  // seconds until a lost quest can be tried again
    BotsSettings botsSettings;
    std::vector<StageSettings> stageSettings;
    RECORD(LavaQuestEventConfig);
};

// From stone to stone over the lava: a lost level is a fall, and ever fewer rivals are left.
struct LavaQuestSystemConfig {
    int32_t minLevel = 0;
    std::vector<LavaQuestEventConfig> events;
    RECORD(LavaQuestSystemConfig);
};

// Pictures for an event. Those that have no date take turns.
struct PuzzleEventDynamicAssetConfig {
    std::string date;  // "03.14.2026", when it begins
    std::string variant;
    std::string assetKey;
    RECORD(PuzzleEventDynamicAssetConfig);
};

struct PuzzleEventSchedule {
    WeeklyTime start;
    int32_t durationSec = 0;
    RECORD(PuzzleEventSchedule);

    Time::Schedule When() const { return start.For(std::chrono::seconds(durationSec)); }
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

// Puzzle pieces for won levels uncover pictures part by part.
struct PuzzleEventRemoteConfig {
    int32_t minLevel = 0;
    int32_t minNotifyLevel = 0;  // players hear of it from this level on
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

// Digging for hidden things, a cell for a token.
struct DiggingConfig {
    int32_t minLevel = 0;
    std::vector<WeeklySchedule> schedule;
    int32_t diggingTokenAmountTutorial = 0;
    int32_t diggingTokenAmountStart = 0;
    int32_t diggingTokenAmountWin = 0;
    std::vector<DiggingTokenOffer> diggingTokenOffer;
    std::vector<DiggingStageAwardConfig> stageAwards;
    std::string dynamicAssetVariant;  // of the stages
    RECORD(DiggingConfig);

    // The first schedule counts. "biweekly" is every other week.
    Time::Schedule When() const;
    // The tokens for sale, or null.
    const DiggingTokenOffer* PrimaryOffer() const { return diggingTokenOffer.empty() ? nullptr : &diggingTokenOffer[0]; }
};

struct ResourceAwardConfig {
    int32_t resourceTarget = 0;
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(ResourceAwardConfig);
};

struct TreasureAwardConfig {
    std::string type;      // "free", "rewarded" for watching an advertisement, or "paid"
    std::string id;        // of the product
    int32_t resource = 0;  // what the step adds to the bar
    std::vector<Rewards::ConfigRewardEntry> rewards;
    RECORD(TreasureAwardConfig);
};

struct EndlessTreasureEventConfig {
    std::string id;
    std::string eventScreenType;  // "type2" looks different
    bool resourceEnable = false;  // there is a bar with rewards of its own
    std::vector<ResourceAwardConfig> resourceAwards;
    std::vector<TreasureAwardConfig> treasureAwards;  // one opens the next
    RECORD(EndlessTreasureEventConfig);
};

// A chain of gifts, most of them free, some to be bought.
struct EndlessTreasureConfig {
    int32_t minLevel = 0;
    std::vector<WeeklySchedule> schedule;
    std::vector<EndlessTreasureEventConfig> events;
    RECORD(EndlessTreasureConfig);
};

}
