#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// The rivals after one step of the run. Step 0 is the start.
struct LavaQuestBotsDataAtStep {
    int32_t step = 0;
    int32_t totalAmount = 0;  // rivals still in the run
    int32_t iconSeed = 0;
    int32_t animationSeed = 0;

    RECORD(LavaQuestBotsDataAtStep);
};

// The player shares the reward with the rivals who are left at the end.
struct LavaQuestRewardSaveData {
    std::string type;  // the name of a RewardType
    int32_t amount = 0;

    RECORD(LavaQuestRewardSaveData);
};

// Start of each period, for example "MON" and "09:30".
struct LavaQuestScheduleStartSaveData {
    std::string weekday;
    std::string time;

    RECORD(LavaQuestScheduleStartSaveData);
};

struct LavaQuestScheduleSaveData {
    std::string type;  // "weekly"
    std::optional<LavaQuestScheduleStartSaveData> startConfig;
    int32_t duration = 0;  // in seconds

    RECORD(LavaQuestScheduleSaveData);
};

// Only some rivals are shown as icons. If `minDropsAmount` to `maxDropsAmount` rivals drop out at a step,
// `iconDropsAmount` icons disappear.
struct LavaQuestBotsDropVisualMapSaveData {
    int32_t minDropsAmount = 0;
    int32_t maxDropsAmount = 0;
    int32_t iconDropsAmount = 0;

    RECORD(LavaQuestBotsDropVisualMapSaveData);
};

struct LavaQuestBotsSettingsSaveData {
    int32_t totalBotsAmount = 0;
    int32_t botIconsAmount = 0;
    std::vector<LavaQuestBotsDropVisualMapSaveData> botsDropVisualMap;

    RECORD(LavaQuestBotsSettingsSaveData);
};

struct LavaQuestBotsAtFinalSaveData {
    int32_t minAmount = 0;
    int32_t maxAmount = 0;

    RECORD(LavaQuestBotsAtFinalSaveData);
};

// The values are fractions from 0 to 1, not percentages.
struct LavaQuestBotsDropRangeSaveData {
    float minPercentage = 0;
    float maxPercentage = 0;

    RECORD(LavaQuestBotsDropRangeSaveData);
};

// Each won run leads to the next stage.
struct LavaQuestStageSettingsSaveData {
    std::optional<LavaQuestBotsAtFinalSaveData> botsAtFinal;
    // The first entry is for the first step, and so on. If there are too few, the last entry also applies to the later
    // steps. The final step needs none, because it leaves as many rivals as `botsAtFinal` says.
    std::vector<LavaQuestBotsDropRangeSaveData> botsDrop;

    RECORD(LavaQuestStageSettingsSaveData);
};

// The configuration of the event, copied when the event starts.
struct LavaQuestEventDomainSaveData {
    std::string id;
    int32_t maxSteps = 0;
    std::vector<LavaQuestRewardSaveData> rewards;
    std::optional<LavaQuestScheduleSaveData> schedule;
    int32_t delayBetweenLosses = 0;  // seconds until the player can start again after a lost run
    std::optional<LavaQuestBotsSettingsSaveData> botsSettings;
    std::vector<LavaQuestStageSettingsSaveData> stageSettings;
    int64_t eventStartTimeUtcSeconds = 0;

    RECORD(LavaQuestEventDomainSaveData);
};

// Times are in seconds since 1970 (UTC); 0 means none.
struct LavaQuestProfile {
    std::string currentEventId;
    int64_t runCooldownFinishTime = 0;
    int32_t stage = 0;  // number of runs that were won and whose reward was claimed
    bool isRunActive = false;
    int32_t passedSteps = 0;
    int64_t lastAnnouncementShowTime = 0;
    int32_t seed = 0;               // seed for generating the rivals of the run
    float stepGameTimeSeconds = 0;  // time played at the current step
    std::vector<LavaQuestBotsDataAtStep> botsDataAtStep;
    std::optional<LavaQuestEventDomainSaveData> cachedEventDomain;

    RECORD(LavaQuestProfile);
};

// The lava quest: the player and many rivals cross a lake of lava. Each won level is one step of this run.
struct LavaQuestsProfile {
    bool isTutorialPassed = false;
    LavaQuestProfile profile;

    RECORD(LavaQuestsProfile);
};

}
