/*
 * Describes the current records of the daily rewards and the endless treasure by listing their
 * members.
 */
#include "Game/Services/Foundation/Saves/Records/DailyRewards.h"

namespace Game::Services::Saves {

// The six names are the same as in format 1.13.0, whose values are copied by name, so renaming one
// here would lose it. That format has no EndlessTreasureData.
RECORD_MEMBERS(DailyRewardsData, "Game.Common.User.Models.Current.DailyRewardsData", lastReceivedRewardDayOfYear,
               lastReceivedRewardIndex, receivedRewardsCount, lastReceivedGiftIndex, actualRewardWeekIndex,
               lastReceivedRewardYear)
RECORD_MEMBERS(EndlessTreasureData, "Game.Common.User.Models.Current.EndlessTreasureData", activePeriodStartUtc,
               activePeriodEndUtc, activeEventIndex, currentStepIndex, currentResourceRewardIndex, resourceProgress,
               pendingResourceRewardIndex, finishReasonType, startPopupShown, lastInteractionUtc,
               lastNotificationPeriodStartUtc, phaseStartedStageIndex, phaseStartUtc, phaseBarIndex, phaseStageCounter,
               utcOffsetHours, utcOffsetFrozen)

}
