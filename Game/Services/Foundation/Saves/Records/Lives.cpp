/*
 * Lists the members of the lives record and of the two kinds of awards that wait to be added. Each
 * kind of award has its own outer record around a list, so several awards can wait at once and an
 * empty list means that none is waiting.
 */
#include "Game/Services/Foundation/Saves/Records/Lives.h"

namespace Game::Services::Saves {

// The dotted name is a text of its own and does not follow a renamed struct.
RECORD_MEMBERS(LivesData, "Game.Common.User.Models.Current.LivesData", currentLives, isInited, purchasesByAdsInDay,
               purchasesByCurrencyInDay, limitsResetTime, startRestoreTime, infiniteLivesFinishTime, reservedLivesAmount,
               livesReservationTime, adsLimitBucketEnabled, adsLimitBucketPerDay)
RECORD_MEMBERS(PendingCoinAward, "Game.Common.User.Models.Current.PendingCoinAward", amount, source, placement, contentId,
               forPreviousLevel, trackAnalytics)
RECORD_MEMBERS(PendingCoinAwardsData, "Game.Common.User.Models.Current.PendingCoinAwardsData", awards)
RECORD_MEMBERS(PendingInfiniteLivesAward, "Game.Common.User.Models.Current.PendingInfiniteLivesAward", seconds, source,
               placement, contentId, levelId)
RECORD_MEMBERS(PendingInfiniteLivesAwardsData, "Game.Common.User.Models.Current.PendingInfiniteLivesAwardsData", awards)

}
