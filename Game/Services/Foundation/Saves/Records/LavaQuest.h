#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// The rivals after one step of the run. Step 0 is its start.
struct LavaQuestBotsDataAtStep {
    int32_t step = 0;
    int32_t totalAmount = 0;  // still in
    int32_t iconSeed = 0;
    int32_t animationSeed = 0;

    RECORD(LavaQuestBotsDataAtStep);
};

// A reward, before it is shared with the rivals who are still in.
struct LavaQuestRewardSaveData {
    std::string type;  // the name of a RewardType
    int32_t amount = 0;

    RECORD(LavaQuestRewardSaveData);
};

// The beginning of each period: "MON" and "09:30".
struct LavaQuestScheduleStartSaveData {
    std::string weekday;
    std::string time;

    RECORD(LavaQuestScheduleStartSaveData);
};

// When the event takes place.
struct LavaQuestScheduleSaveData {
    std::string type;  // "weekly"
    std::optional<LavaQuestScheduleStartSaveData> startConfig;
    int32_t duration = 0;  // in seconds

    RECORD(LavaQuestScheduleSaveData);
};

// How many icons drop out when so many rivals do, both bounds included.
struct LavaQuestBotsDropVisualMapSaveData {
    int32_t minDropsAmount = 0;
    int32_t maxDropsAmount = 0;
    int32_t iconDropsAmount = 0;

    RECORD(LavaQuestBotsDropVisualMapSaveData);
};

// How many rivals there are, and how many are seen.
struct LavaQuestBotsSettingsSaveData {
    int32_t totalBotsAmount = 0;
    int32_t botIconsAmount = 0;
    std::vector<LavaQuestBotsDropVisualMapSaveData> botsDropVisualMap;

    RECORD(LavaQuestBotsSettingsSaveData);
};

// Rivals left at the end, both bounds included.
struct LavaQuestBotsAtFinalSaveData {
    int32_t minAmount = 0;
    int32_t maxAmount = 0;

    RECORD(LavaQuestBotsAtFinalSaveData);
};

// The share of the rivals that drops out at one step. It goes from 0 to 1, whatever the names say.
struct LavaQuestBotsDropRangeSaveData {
    float minPercentage = 0;
    float maxPercentage = 0;

    RECORD(LavaQuestBotsDropRangeSaveData);
};

// How the rivals of a stage drop out.
struct LavaQuestStageSettingsSaveData {
    std::optional<LavaQuestBotsAtFinalSaveData> botsAtFinal;
    std::vector<LavaQuestBotsDropRangeSaveData> botsDrop;  // one for each step but the last; the last entry serves the rest

    RECORD(LavaQuestStageSettingsSaveData);
};

// The event as it was configured when it began.
struct LavaQuestEventDomainSaveData {
    std::string id;
    int32_t maxSteps = 0;
    std::vector<LavaQuestRewardSaveData> rewards;
    std::optional<LavaQuestScheduleSaveData> schedule;
    int32_t delayBetweenLosses = 0;  // seconds that the player waits after a lost run
    std::optional<LavaQuestBotsSettingsSaveData> botsSettings;
    std::vector<LavaQuestStageSettingsSaveData> stageSettings;
    int64_t eventStartTimeUtcSeconds = 0;

    RECORD(LavaQuestEventDomainSaveData);
};

// The event that the player takes part in, and the run through it. Times are whole seconds since 1970 (UTC); 0 is none.
struct LavaQuestProfile {
    std::string currentEventId;
    int64_t runCooldownFinishTime = 0;
    int32_t stage = 0;  // counted from 0: runs that were won and paid out
    bool isRunActive = false;
    int32_t passedSteps = 0;
    int64_t lastAnnouncementShowTime = 0;
    int32_t seed = 0;               // the rivals of a run are made from it
    float stepGameTimeSeconds = 0;  // played at the current step
    std::vector<LavaQuestBotsDataAtStep> botsDataAtStep;
    std::optional<LavaQuestEventDomainSaveData> cachedEventDomain;

    RECORD(LavaQuestProfile);
};

// The lava quest.
struct LavaQuestsProfile {
    bool isTutorialPassed = false;
    LavaQuestProfile profile;

    RECORD(LavaQuestsProfile);
};

}
