#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The player sees tokens as crowns.
struct CascadeEventStageSaveData {
    int32_t tokensRequired = 0;
    int32_t rewardType = 0;  // a RewardType; for older saves, see CascadeEventDomainSaveData::rewardSchemaVersion
    int32_t rewardAmount = 0;

    RECORD(CascadeEventStageSaveData);
};

// The configuration of the event, copied when the event starts, so that it stays the same until the end.
struct CascadeEventDomainSaveData {
    std::optional<std::string> id;
    int32_t eventType = 0;
    int32_t scheduleType = 0;
    int32_t startWeekday = 0;    // 0 is Sunday
    int64_t startTimeTicks = 0;  // ticks since midnight
    int32_t durationSeconds = 0;
    int32_t tokenSourceType = 0;
    int32_t tokensPerUnit = 0;  // per golden card or per completed category, depending on `eventType`
    int32_t multiplierType = 0;
    int32_t multiplierValue = 0;
    std::vector<CascadeEventStageSaveData> stages;
    int32_t minLevel = 0;
    // 0 in older saves. Their `rewardType` has other numbers: 0 for coins, 1 for a joker, 2 for an undo, 3 for a hint.
    int32_t rewardSchemaVersion = 0;

    RECORD(CascadeEventDomainSaveData);
};

// Tokens that one level added to one stage. Kept until the player has seen them.
struct CascadeEventCompletedStageData {
    int32_t stageIndex = 0;
    int32_t previousStageProgress = 0;
    int32_t newStageProgress = 0;
    int32_t maxStageProgress = 0;
    bool hasPickedUpReward = false;

    RECORD(CascadeEventCompletedStageData);
};

// The current event, or the last one.
struct CascadeEventsProgressData {
    std::optional<CascadeEventDomainSaveData> domainSaveData;
    std::optional<std::string> activeEventId;
    Engine::StoredTime eventStartTime;
    int32_t currentStageIndex = 0;
    int32_t totalTokens = 0;  // in the current stage
    int32_t levelTokens = 0;  // collected in the current level, not yet added to a stage
    bool isCompleted = false;
    bool hasBlockOnResourceCollection = false;  // no more tokens: the time is up, or all stages are filled
    double utcOffsetHours = 0;                  // offset of the player's clock at the start of the event, used until its end
    int32_t potentialWinTokensForLevelWin = 0;  // all tokens that a win of the current level would bring
    std::vector<CascadeEventCompletedStageData> stagesData;
    bool hasShownEntryFlow = false;

    // Resets the record for the next event, except for `hasBlockOnResourceCollection`, `utcOffsetHours` and
    // `potentialWinTokensForLevelWin`.
    void Reset();

    RECORD(CascadeEventsProgressData);
};

struct CascadeEventsPersistentData {
    bool hasShownBarFirstTime = false;
    bool hasShownBarUnlock = false;
    bool isGoldenCardTutorialShown = false;

    RECORD(CascadeEventsPersistentData);
};

// Weekly events in which tokens fill one stage after another.
struct CascadeEventsData {
    CascadeEventsProgressData progressData;
    CascadeEventsPersistentData persistentData;

    RECORD(CascadeEventsData);
};

}
