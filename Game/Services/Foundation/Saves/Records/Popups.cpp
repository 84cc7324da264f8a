/*
 * Lists the members of small, separate records about tutorials, popups, gifts and the last known
 * user id. Only the gifts nest: CompensationData holds a list of Compensation entries, told apart
 * by their version text.
 */
#include "Game/Services/Foundation/Saves/Records/Popups.h"

namespace Game::Services::Saves {

// The two flags of JokerTutorialData are independent, so setting one leaves the other as it was.
// Most flags here start as false, but `canShowRateUs` starts as true.
RECORD_MEMBERS(JokerTutorialData, "Game.Common.User.Models.Current.JokerTutorialData", tutorialShown, tutorialShownNew)
RECORD_MEMBERS(LockersTutorialData, "Game.Common.User.Models.Current.LockersTutorialData", isTutorialShown)
RECORD_MEMBERS(OrderedCategoryTutorialData, "Game.Common.User.Models.Current.OrderedCategoryTutorialData", isTutorialShown)
RECORD_MEMBERS(PuzzleCardTutorialData, "Game.Common.User.Models.Current.PuzzleCardTutorialData", isTutorialShown)
RECORD_MEMBERS(RateUsData, "Game.Common.User.Models.Current.RateUsData", pendingToShowRateUs, canShowRateUs)
RECORD_MEMBERS(UpdatePopupData, "Game.Common.User.Models.Current.UpdatePopupData", lastTimePopupShown)
RECORD_MEMBERS(NoInternetData, "Game.Common.User.Models.Current.NoInternetData", levelsWithoutInternet)
RECORD_MEMBERS(Compensation, "Game.Common.User.Models.Current.Compensation", version, popupWasShown, received)
RECORD_MEMBERS(CompensationData, "Game.Common.User.Models.Current.CompensationData", compensations)
RECORD_MEMBERS(AppsflyerData, "Game.Common.User.Models.Current.AppsflyerData", lastKnownUserId)

}
