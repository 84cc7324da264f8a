#pragma once

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The daily rewards that the player has received. -1 means none yet.
struct DailyRewardsData {
    int32_t lastReceivedRewardDayOfYear = -1;  // 1 to 366, in the player's local time
    int32_t lastReceivedRewardIndex = -1;      // within the week, 0 to 6
    int32_t receivedRewardsCount = 0;          // counts towards the next monthly gift
    int32_t lastReceivedGiftIndex = -1;
    int32_t actualRewardWeekIndex = 0;   // index in the configured list of weeks
    int32_t lastReceivedRewardYear = 0;  // 0 if no reward was received, and in older saves

    RECORD(DailyRewardsData);
};

// The endless treasure: a chain of steps, each with a reward. The steps also fill a progress bar, which has its own
// rewards. An index of -1 means none.
struct EndlessTreasureData {
    Engine::StoredTime activePeriodStartUtc;
    Engine::StoredTime activePeriodEndUtc;
    int32_t activeEventIndex = -1;           // index in the configured list of events, which are used in turn
    int32_t currentStepIndex = 0;            // the next step to claim
    int32_t currentResourceRewardIndex = 0;  // the next reward of the progress bar
    int32_t resourceProgress = 0;
    int32_t pendingResourceRewardIndex = -1;
    int32_t finishReasonType = 0;  // 1: all steps were claimed, 2: the time ran out
    bool startPopupShown = false;
    Engine::StoredTime lastInteractionUtc;
    Engine::StoredTime lastNotificationPeriodStartUtc;  // start of the period for which a notification is scheduled
    // For analytics, set when a step begins.
    int32_t phaseStartedStageIndex = -1;  // index of the step
    Engine::StoredTime phaseStartUtc;
    int32_t phaseBarIndex = -1;     // index of the progress bar's next reward
    int32_t phaseStageCounter = 0;  // steps begun since `phaseBarIndex` last changed
    // Offset of the player's clock at the start of the first period. Later periods use it as well. Only valid if
    // `utcOffsetFrozen` is true.
    double utcOffsetHours = 0;
    bool utcOffsetFrozen = false;

    RECORD(EndlessTreasureData);
};

}
