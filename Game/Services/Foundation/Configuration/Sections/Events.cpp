/*
 * Lists the fields of the event records and works out when two of the events run. Both
 * calculations start from a type text, which is compared without regard to case, but they treat an
 * unfamiliar type differently. The lava event then gets a default schedule, while the digging
 * event falls back to a weekly rhythm.
 */
#include "Game/Services/Foundation/Configuration/Sections/Events.h"

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Configuration {

// The records nest, so the settings of one event are spread over several lists. For the lava
// event, the path leads from `events` through `stageSettings` to `botsDrop`. Each list names the
// stored fields in the order of their declaration. Values that are computed on demand, such as the
// schedules, are not among them.
RECORD_MEMBERS(WeekendRaceBotParams, "Game.Services.Configuration.WeekendRaceBotParams", minTimeMinutes, maxTimeMinutes,
               minStageTimeMinutes)
RECORD_MEMBERS(WeekendRaceAward, "Game.Services.Configuration.WeekendRaceAward", id, rewards)
RECORD_MEMBERS(WeekendRaceStageConfig, "Game.Services.Configuration.WeekendRaceStageConfig", levelsGoal, raceAwards,
               botParams)
RECORD_MEMBERS(WeekendRaceConfig, "Game.Services.Configuration.WeekendRaceConfig", minLevel, eventStart, eventEnd, stages)
RECORD_MEMBERS(LavaQuestEventScheduleConfig, "Game.Services.Configuration.LavaQuestEventScheduleConfig", type, startConfig,
               duration)
RECORD_MEMBERS(BotsDropVisualMap, "Game.Services.Configuration.BotsDropVisualMap", minDropsAmount, maxDropsAmount,
               iconDropsAmount)
RECORD_MEMBERS(BotsSettings, "Game.Services.Configuration.BotsSettings", totalBotsAmount, botIconsAmount, botsDropVisualMap)
RECORD_MEMBERS(BotsAtFinalSettings, "Game.Services.Configuration.BotsAtFinalSettings", minAmount, maxAmount)
RECORD_MEMBERS(BotsDropRange, "Game.Services.Configuration.BotsDropRange", minPercentage, maxPercentage)
RECORD_MEMBERS(StageSettings, "Game.Services.Configuration.StageSettings", botsAtFinal, botsDrop)
RECORD_MEMBERS(LavaQuestEventConfig, "Game.Services.Configuration.LavaQuestEventConfig", id, maxSteps, rewards, schedule,
               delayBetweenLosses, botsSettings, stageSettings)
RECORD_MEMBERS(LavaQuestSystemConfig, "Game.Services.Configuration.LavaQuestSystemConfig", minLevel, events)
RECORD_MEMBERS(PuzzleEventDynamicAssetConfig, "Game.Services.Configuration.PuzzleEventDynamicAssetConfig", date, variant,
               assetKey)
RECORD_MEMBERS(PuzzleEventSchedule, "Game.Services.Configuration.PuzzleEventSchedule", start, durationSec)
RECORD_MEMBERS(ArtworkPartConfig, "Game.Services.Configuration.ArtworkPartConfig", price)
RECORD_MEMBERS(PuzzleEventAward, "Game.Services.Configuration.PuzzleEventAward", id, rewards)
RECORD_MEMBERS(ArtworkConfig, "Game.Services.Configuration.ArtworkConfig", imageName, parts, award)
RECORD_MEMBERS(GalleryConfig, "Game.Services.Configuration.GalleryConfig", artworkConfigs)
RECORD_MEMBERS(PuzzleEventRemoteConfig, "Game.Services.Configuration.PuzzleEventRemoteConfig", minLevel, minNotifyLevel,
               dynamicAssetConfig, schedule, galleryConfig, tokensGainPerWin)
RECORD_MEMBERS(DiggingTokenOffer, "Game.Services.Configuration.DiggingTokenOffer", enable, id, rewards)
RECORD_MEMBERS(DiggingStageAwardConfig, "Game.Services.Configuration.DiggingStageAwardConfig", id, icon, rewards)
RECORD_MEMBERS(DiggingConfig, "Game.Services.Configuration.DiggingConfig", minLevel, schedule, diggingTokenAmountTutorial,
               diggingTokenAmountStart, diggingTokenAmountWin, diggingTokenOffer, stageAwards, dynamicAssetVariant)
RECORD_MEMBERS(ResourceAwardConfig, "Game.Services.Configuration.ResourceAwardConfig", resourceTarget, rewards)
RECORD_MEMBERS(TreasureAwardConfig, "Game.Services.Configuration.TreasureAwardConfig", type, id, resource, rewards)
RECORD_MEMBERS(EndlessTreasureEventConfig, "Game.Services.Configuration.EndlessTreasureEventConfig", id, eventScreenType,
               resourceEnable, resourceAwards, treasureAwards)
RECORD_MEMBERS(EndlessTreasureConfig, "Game.Services.Configuration.EndlessTreasureConfig", minLevel, schedule, events)

bool LavaQuestEventScheduleConfig::CanParse(std::string_view, std::string_view type) {
    // Only the type text decides; the member name is ignored. The accepted types must stay in step
    // with ToSchedule: a type that is accepted here but not handled there would end up with a
    // default schedule.
    return Texts::EqualIgnoringCase(type, "weekly");
}

Time::Schedule LavaQuestEventScheduleConfig::ToSchedule() const {
    // The start comes from `startConfig` and the length from `duration`, which is in seconds:
    // 172800 stands for two days. The type is tested again here, so the result does not depend on
    // an earlier call of CanParse. For another type, start and duration have no effect.
    return Texts::EqualIgnoringCase(type, "weekly") ? startConfig.For(std::chrono::seconds(duration)) : Time::Schedule();
}

Time::Schedule DiggingConfig::ToSchedule() const {
    // Reading the first entry of an empty vector is undefined behavior, so this check has to come
    // first. Without entries, the result is a default schedule.
    if (schedule.empty()) return {};
    // "BiWeekly" gives 2 weeks. Any other text, even an empty one, gives 1, so a misspelled type
    // makes the event follow the weekly rhythm and is not reported here.
    return schedule[0].ToSchedule(std::chrono::weeks(Texts::EqualIgnoringCase(schedule[0].type, "biweekly") ? 2 : 1));
}

}
