#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// The calendar of daily rewards. Indices are -1 when there is none yet.
struct DailyRewardsData {
    // Day of the year (1 to 366) of the reward calendar on which the last day reward was received
    int32_t lastReceivedRewardDayOfYear = -1;
    int32_t lastReceivedRewardIndex = -1;  // Index within the reward week (0 to 6) of the last day reward received
    int32_t receivedRewardsCount = 0;  // Day rewards received toward the monthly gifts
    int32_t lastReceivedGiftIndex = -1;  // Index of the last monthly gift claimed
    int32_t actualRewardWeekIndex = 0;  // Index of the current week in the configuration's list of reward weeks
    int32_t lastReceivedRewardYear = 0;  // Year of the reward calendar in which the last day reward was received

    RECORD(DailyRewardsData);
};

// The endless treasure: its period, the steps claimed, and the progress bar. Indices are -1 when there is none.
struct EndlessTreasureData {
    Engine::StoredTime activePeriodStartUtc;  // Start (UTC) of the schedule period in which the event was activated
    Engine::StoredTime activePeriodEndUtc;  // End (UTC) of that period
    int32_t activeEventIndex = -1;  // Index of the active event in the endless treasure configuration's list of events
    int32_t currentStepIndex = 0;  // Steps claimed in the current period
    int32_t currentResourceRewardIndex = 0;  // Index of the current milestone reward of the resource progress bar
    int32_t resourceProgress = 0;  // Resource points collected toward the current milestone
    int32_t pendingResourceRewardIndex = -1;  // Index of a milestone reward that has been reached and not yet claimed
    int32_t finishReasonType = 0;  // How the current period's event ended
    bool startPopupShown = false;  // The event's start popup has been shown in the current period
    Engine::StoredTime lastInteractionUtc;  // Time of the player's last interaction with the event
    // Start of the period for which the mid-event notification was last planned
    Engine::StoredTime lastNotificationPeriodStartUtc;
    int32_t phaseStartedStageIndex = -1;  // Step index at which the current stage began
    Engine::StoredTime phaseStartUtc;  // Time at which the current stage began
    int32_t phaseBarIndex = -1;  // Index of the progress bar of the current stage
    int32_t phaseStageCounter = 0;  // Number of the current stage within its bar, counting from 1
    double utcOffsetHours = 0;  // Offset from UTC in hours frozen when the period was activated
    bool utcOffsetFrozen = false;  // utcOffsetHours holds a frozen offset

    RECORD(EndlessTreasureData);
};

}
