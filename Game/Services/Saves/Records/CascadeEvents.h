#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// One stage of it.
struct CascadeEventStageSaveData {
    int32_t tokensRequired = 0;  // Tokens needed to complete the stage
    int32_t rewardType = 0;  // Kind of the stage reward, coded as rewardSchemaVersion says
    int32_t rewardAmount = 0;  // Amount of the stage reward

    RECORD(CascadeEventStageSaveData);
};

// The event as it was configured when it began, so that it stays the same to its end.
struct CascadeEventDomainSaveData {
    std::optional<std::string> id;  // The event's id from its configuration
    int32_t eventType = 0;  // CascadeEventType
    int32_t scheduleType = 0;  // CascadeEventScheduleType
    int32_t startWeekday = 0;  // Day of the week of the start
    // Time of day of the start, as a duration in 100-nanosecond ticks (one hour is 36000000000)
    int64_t startTimeTicks = 0;
    int32_t durationSeconds = 0;  // Length of the event in seconds
    int32_t tokenSourceType = 0;  // CascadeEventTokenSourceType
    int32_t tokensPerUnit = 0;  // Tokens earned per gold card or per completed category
    int32_t multiplierType = 0;  // CascadeEventMultiplierType
    int32_t multiplierValue = 0;  // The multiplier applied under that rule
    std::vector<CascadeEventStageSaveData> stages;  // The event's stages in order
    int32_t minLevel = 0;  // The level the player must reach for the event
    int32_t rewardSchemaVersion = 0;  // How rewardType in stages is coded

    RECORD(CascadeEventDomainSaveData);
};

// Tokens of one level that went into one stage, until the player has seen it.
struct CascadeEventCompletedStageData {
    int32_t stageIndex = 0;  // 0-based index of the stage in the event's stages
    int32_t previousStageProgress = 0;  // Tokens in that stage before the step
    int32_t newStageProgress = 0;  // Tokens in that stage after the step, never above maxStageProgress
    int32_t maxStageProgress = 0;  // Tokens the stage requires
    bool hasPickedUpReward = false;  // The stage's reward has been picked up

    RECORD(CascadeEventCompletedStageData);
};

// The running event.
struct CascadeEventsProgressData {
    // The running event's definition, frozen when the event started
    std::optional<CascadeEventDomainSaveData> domainSaveData;
    std::optional<std::string> activeEventId;  // Id of the running event (the id of its definition)
    Engine::StoredTime eventStartTime;  // The event's start on the event clock
    int32_t currentStageIndex = 0;  // 0-based index of the stage being filled
    // The player's balance of cascade event tokens, which is the inventory element CascadeEventToken
    int32_t totalTokens = 0;
    int32_t levelTokens = 0;  // Tokens collected in the level being played and not yet applied to the stages
    bool isCompleted = false;  // Every stage of the event is complete
    bool hasBlockOnResourceCollection = false;  // The event no longer gains tokens
    double utcOffsetHours = 0;  // Hours between the event clock and UTC, taken when the event started
    int32_t potentialWinTokensForLevelWin = 0;  // Tokens that winning the level being played would add
    // The stage steps waiting to be presented and their reward pickup state, in the order they happened
    std::vector<CascadeEventCompletedStageData> stagesData;
    bool hasShownEntryFlow = false;  // The running event's entry popup has been shown

    RECORD(CascadeEventsProgressData);
};

// What has been shown once and for all.
struct CascadeEventsPersistentData {
    // The cascade progress bar's show-up animation on the main screen has been played
    bool hasShownBarFirstTime = false;
    bool hasShownBarUnlock = false;  // The progress bar's unlock animation has been played
    bool isGoldenCardTutorialShown = false;  // The golden card tutorial window has been opened (set when it opens)

    RECORD(CascadeEventsPersistentData);
};

// The weekly cascade events.
struct CascadeEventsData {
    CascadeEventsProgressData progressData;  // The running (or last) event's progress
    CascadeEventsPersistentData persistentData;  // Flags kept across events

    RECORD(CascadeEventsData);
};

}
