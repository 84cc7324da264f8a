#pragma once

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The calendar of daily rewards. Indices are -1 when there is none yet.
struct DailyRewardsData {
    int32_t lastReceivedRewardDayOfYear = -1;  // 1 to 366, by the player's own calendar
    int32_t lastReceivedRewardIndex = -1;      // within the week, 0 to 6
    int32_t receivedRewardsCount = 0;          // towards the next monthly gift
    int32_t lastReceivedGiftIndex = -1;
    int32_t actualRewardWeekIndex = 0;   // in the configured list of weeks
    int32_t lastReceivedRewardYear = 0;  // 0 if there is none, and in older saves

    RECORD(DailyRewardsData);
};

// The endless treasure: a chain of steps to claim, and a bar that fills with what they bring. Indices are -1 when there is
// none.
struct EndlessTreasureData {
    Engine::StoredTime activePeriodStartUtc;
    Engine::StoredTime activePeriodEndUtc;
    int32_t activeEventIndex = -1;           // in the configured list of events, which take turns
    int32_t currentStepIndex = 0;            // the next one to claim
    int32_t currentResourceRewardIndex = 0;  // the reward that the bar is filling for
    int32_t resourceProgress = 0;
    int32_t pendingResourceRewardIndex = -1;  // reached, and not yet claimed
    int32_t finishReasonType = 0;             // 1 when all steps were claimed, 2 when time ran out
    bool startPopupShown = false;
    Engine::StoredTime lastInteractionUtc;
    Engine::StoredTime lastNotificationPeriodStartUtc;  // the period for which a reminder has been planned
    // The stage that the player is in, for analytics: at which step and when it began, to which bar it belongs, and its
    // number there, counted from 1.
    int32_t phaseStartedStageIndex = -1;
    Engine::StoredTime phaseStartUtc;
    int32_t phaseBarIndex = -1;
    int32_t phaseStageCounter = 0;
    double utcOffsetHours = 0;  // of the player's clock when the period began, if `utcOffsetFrozen`
    bool utcOffsetFrozen = false;

    RECORD(EndlessTreasureData);
};

}
