#include "Game/Services/Foundation/Saves/Records/WinStreak.h"

namespace Game::Services::Saves {

RECORD_MEMBERS(CurrentStreakMilestoneInfo, "Game.Common.User.Models.Current.CurrentStreakMilestoneInfo", stageIndex,
               currentProgress, maxProgress)
RECORD_MEMBERS(StoredWinStreakAward, "Game.Common.User.Models.Current.StoredWinStreakAward", iconId, amount)
RECORD_MEMBERS(StoredWinStreakMilestone, "Game.Common.User.Models.Current.StoredWinStreakMilestone", rewards, chestId,
               maxProgress)
RECORD_MEMBERS(WinStreakData, "Game.Common.User.Models.Current.WinStreakData", hasPlayerStartedEvent, eventStartTime,
               eventEndTime, currentStreakMilestoneInfo, lastClaimedMilestoneIndex, shouldShowWinStreakInfoPopup,
               winStreakKeyAmountPerWin, winStreakMilestones, lastShownStageProgress, hasUserAcceptedLoseStreak,
               pendingResourceRewardAmountForWin, eventEndTimeStoredAsUtc, utcOffsetHours)

}
