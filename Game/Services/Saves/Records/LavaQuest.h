#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The rivals after one step of the run.
struct LavaQuestBotsDataAtStep {
    int32_t step = 0;  // The step
    int32_t totalAmount = 0;  // Rivals still in after this step
    int32_t iconSeed = 0;  // Seed that picks the rival icons shown at this step
    int32_t animationSeed = 0;  // Seed of the drop-out animation of this step

    RECORD(LavaQuestBotsDataAtStep);
};

// A reward, before it is shared.
struct LavaQuestRewardSaveData {
    std::string type;  // The reward kind as the name of a RewardType member such as Coins
    int32_t amount = 0;  // The amount before it is shared

    RECORD(LavaQuestRewardSaveData);
};

// The beginning of each period.
struct LavaQuestScheduleStartSaveData {
    std::string weekday;  // Day of the week as a three-letter English abbreviation in any case, "MON" to "SUN"
    std::string time;  // Time of day, hours and minutes separated by a colon, with one or two hour digits

    RECORD(LavaQuestScheduleStartSaveData);
};

// When the event takes place.
struct LavaQuestScheduleSaveData {
    std::string type;  // Schedule kind
    std::optional<LavaQuestScheduleStartSaveData> startConfig;  // When each period starts
    int32_t duration = 0;  // Length of each active period in seconds

    RECORD(LavaQuestScheduleSaveData);
};

// How many icons drop out for so many rivals.
struct LavaQuestBotsDropVisualMapSaveData {
    int32_t minDropsAmount = 0;  // Lowest number of rivals dropped in one step that the row covers (inclusive)
    int32_t maxDropsAmount = 0;  // Highest such number (inclusive)
    int32_t iconDropsAmount = 0;  // Icons shown dropping for such a step

    RECORD(LavaQuestBotsDropVisualMapSaveData);
};

// How many rivals there are, and how many are seen.
struct LavaQuestBotsSettingsSaveData {
    int32_t totalBotsAmount = 0;  // Rivals at the start of a run
    int32_t botIconsAmount = 0;  // Most rival icons shown at once
    // How many icons drop for a given number of dropped rivals
    std::vector<LavaQuestBotsDropVisualMapSaveData> botsDropVisualMap;

    RECORD(LavaQuestBotsSettingsSaveData);
};

// Rivals left at the end.
struct LavaQuestBotsAtFinalSaveData {
    int32_t minAmount = 0;  // Fewest rivals left at the end (inclusive)
    int32_t maxAmount = 0;  // Most rivals left at the end (inclusive)

    RECORD(LavaQuestBotsAtFinalSaveData);
};

// The share that drops out at one step, from 0 to 1.
struct LavaQuestBotsDropRangeSaveData {
    // Smallest share of the rivals still in that drop out at this step, as a fraction from 0 to 1, not 0 to 100
    float minPercentage = 0;
    float maxPercentage = 0;  // Largest such share, also a fraction from 0 to 1

    RECORD(LavaQuestBotsDropRangeSaveData);
};

// How the rivals of a stage drop out.
struct LavaQuestStageSettingsSaveData {
    std::optional<LavaQuestBotsAtFinalSaveData> botsAtFinal;  // How many rivals reach the end of a run
    // Drop-out range of each step before the last, in step order
    std::vector<LavaQuestBotsDropRangeSaveData> botsDrop;

    RECORD(LavaQuestStageSettingsSaveData);
};

// The event as it was configured when it began.
struct LavaQuestEventDomainSaveData {
    std::string id;  // Event id
    int32_t maxSteps = 0;  // Steps to win for a complete run
    std::vector<LavaQuestRewardSaveData> rewards;  // The event's reward
    std::optional<LavaQuestScheduleSaveData> schedule;  // When the event runs
    int32_t delayBetweenLosses = 0;  // Seconds of cooldown added after a lost run
    std::optional<LavaQuestBotsSettingsSaveData> botsSettings;  // The rivals of a run
    std::vector<LavaQuestStageSettingsSaveData> stageSettings;  // Rival drop-out settings per stage
    int64_t eventStartTimeUtcSeconds = 0;  // Start of the event's active period

    RECORD(LavaQuestEventDomainSaveData);
};

// The event that the player takes part in, and the run through it. Times are whole seconds since 1970 (UTC); 0 is none.
struct LavaQuestProfile {
    std::string currentEventId;  // Id of the event the player takes part in
    int64_t runCooldownFinishTime = 0;  // End of the cooldown after a lost run
    int32_t stage = 0;  // 0-based stage of the event
    bool isRunActive = false;  // A run is in progress
    int32_t passedSteps = 0;  // Steps (levels) won in the current run
    int64_t lastAnnouncementShowTime = 0;  // When the event's announcement popup was last shown
    int32_t seed = 0;  // Seed from which the rivals of the current run were generated
    // Seconds of play spent on the current step of the active run, saved whenever the app's focus changes
    float stepGameTimeSeconds = 0;
    // The rivals of the current run, one entry per step from 0 (run start) to the event's maxSteps
    std::vector<LavaQuestBotsDataAtStep> botsDataAtStep;
    std::optional<LavaQuestEventDomainSaveData> cachedEventDomain;  // Snapshot of the current event's settings

    RECORD(LavaQuestProfile);
};

// The lava quest.
struct LavaQuestsProfile {
    bool isTutorialPassed = false;  // The lava quest tutorial has been completed
    LavaQuestProfile profile;  // The current event and run

    RECORD(LavaQuestsProfile);
};

}
