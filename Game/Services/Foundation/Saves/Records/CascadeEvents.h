#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// What a full stage gives.
struct CascadeEventStageSaveData {
    int32_t tokensRequired = 0;
    int32_t rewardType = 0;  // a RewardType, or an older number; see `rewardSchemaVersion`
    int32_t rewardAmount = 0;

    RECORD(CascadeEventStageSaveData);
};

// The event as it was configured when it began, so that it stays the same to its end. Types are the numbers of the
// enumerations that configuration names.
struct CascadeEventDomainSaveData {
    std::optional<std::string> id;
    int32_t eventType = 0;
    int32_t scheduleType = 0;
    int32_t startWeekday = 0;    // 0 is Sunday
    int64_t startTimeTicks = 0;  // since midnight
    int32_t durationSeconds = 0;
    int32_t tokenSourceType = 0;
    int32_t tokensPerUnit = 0;  // for each golden card or each completed category, as the source says
    int32_t multiplierType = 0;
    int32_t multiplierValue = 0;
    std::vector<CascadeEventStageSaveData> stages;
    int32_t minLevel = 0;
    int32_t rewardSchemaVersion = 0;  // 0 in older saves, whose rewards are 0 coins, 1 joker, 2 undo, 3 hint

    RECORD(CascadeEventDomainSaveData);
};

// Tokens of one level that went into one stage, until the player has seen it. If they filled it, there is a reward to pick up.
struct CascadeEventCompletedStageData {
    int32_t stageIndex = 0;
    int32_t previousStageProgress = 0;
    int32_t newStageProgress = 0;
    int32_t maxStageProgress = 0;
    bool hasPickedUpReward = false;

    RECORD(CascadeEventCompletedStageData);
};

// The running event, or the last one.
struct CascadeEventsProgressData {
    std::optional<CascadeEventDomainSaveData> domainSaveData;
    std::optional<std::string> activeEventId;
    Engine::StoredTime eventStartTime;
    int32_t currentStageIndex = 0;
    int32_t totalTokens = 0;  // in the current stage
    int32_t levelTokens = 0;  // collected in the level being played, and not yet in any stage
    bool isCompleted = false;
    bool hasBlockOnResourceCollection = false;  // the event is over and takes no more tokens
    double utcOffsetHours = 0;                  // of the player's clock when the event began, which holds until it ends
    int32_t potentialWinTokensForLevelWin = 0;
    std::vector<CascadeEventCompletedStageData> stagesData;  // in the order in which they are to be shown
    bool hasShownEntryFlow = false;

    // Makes room for the next event. What that one sets when it begins stays until then.
    void Reset();

    RECORD(CascadeEventsProgressData);
};

// What has been shown once and for all.
struct CascadeEventsPersistentData {
    bool hasShownBarFirstTime = false;
    bool hasShownBarUnlock = false;
    bool isGoldenCardTutorialShown = false;

    RECORD(CascadeEventsPersistentData);
};

// The weekly events in which tokens fill one stage after the other.
struct CascadeEventsData {
    CascadeEventsProgressData progressData;
    CascadeEventsPersistentData persistentData;

    RECORD(CascadeEventsData);
};

}
