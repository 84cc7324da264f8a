/*
 * Describes the current records of the cascade events and resets the progress between events.
 * Reset builds a new record from the three values to keep and then assigns it over the old one, so
 * a member that is not named there returns to its default, including one added later.
 */
#include "Game/Services/Foundation/Saves/Records/CascadeEvents.h"

namespace Game::Services::Saves {

// In CascadeEventsProgressData, stagesData and hasShownEntryFlow are last, unlike in format
// 1.13.0. Saves of that format still fit, because ToCurrent matches the members by name.
RECORD_MEMBERS(CascadeEventStageSaveData, "Game.Common.User.Models.Current.CascadeEventStageSaveData", tokensRequired,
               rewardType, rewardAmount)
RECORD_MEMBERS(CascadeEventDomainSaveData, "Game.Common.User.Models.Current.CascadeEventDomainSaveData", id, eventType,
               scheduleType, startWeekday, startTimeTicks, durationSeconds, tokenSourceType, tokensPerUnit, multiplierType,
               multiplierValue, stages, minLevel, rewardSchemaVersion)
RECORD_MEMBERS(CascadeEventCompletedStageData, "Game.Common.User.Models.Current.CascadeEventCompletedStageData", stageIndex,
               previousStageProgress, newStageProgress, maxStageProgress, hasPickedUpReward)
RECORD_MEMBERS(CascadeEventsProgressData, "Game.Common.User.Models.Current.CascadeEventsProgressData", domainSaveData,
               activeEventId, eventStartTime, currentStageIndex, totalTokens, levelTokens, isCompleted,
               hasBlockOnResourceCollection, utcOffsetHours, potentialWinTokensForLevelWin, stagesData, hasShownEntryFlow)
RECORD_MEMBERS(CascadeEventsPersistentData, "Game.Common.User.Models.Current.CascadeEventsPersistentData",
               hasShownBarFirstTime, hasShownBarUnlock, isGoldenCardTutorialShown)
RECORD_MEMBERS(CascadeEventsData, "Game.Common.User.Models.Current.CascadeEventsData", progressData, persistentData)

void CascadeEventsProgressData::Reset() {
    *this = {.activeEventId = "",
             .hasBlockOnResourceCollection = hasBlockOnResourceCollection,
             .utcOffsetHours = utcOffsetHours,
             .potentialWinTokensForLevelWin = potentialWinTokensForLevelWin};
}

}
