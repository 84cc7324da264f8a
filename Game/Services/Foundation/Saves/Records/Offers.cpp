/*
 * Lists the members of the records for the limited offers, started purchases and show counts. Most
 * offers keep a single state, while the birthday offer keeps a list with one state per edition,
 * and a started purchase carries its own list of rewards.
 */
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::Services::Saves {

// A new record has `finishReasonType` 0, the same value as a running offer, so the stored time is
// needed to tell the two apart. `utcOffsetHours` is a double and can hold offsets such as 5.5.
RECORD_MEMBERS(StarterOfferData, "Game.Common.User.Models.Current.StarterOfferData", lastTimeOfferShown, offerType,
               showTimesCount, finishReasonType, contentId)
RECORD_MEMBERS(DecoyOfferData, "Game.Common.User.Models.Current.DecoyOfferData", startTimeOfferShown, showTimesCount,
               finishReasonType)
RECORD_MEMBERS(BirthdayOfferEditionState, "Game.Common.User.Models.Current.BirthdayOfferEditionState", editionId,
               startTimeOfferShown, showTimesCount, finishReasonType, popupShown)
RECORD_MEMBERS(BirthdayOfferData, "Game.Common.User.Models.Current.BirthdayOfferData", editions)
RECORD_MEMBERS(PiggyBankData, "Game.Common.User.Models.Current.PiggyBankData", lastTimeOfferShown, offerType, showTimesCount,
               finishReasonType, earnedCoins, contentId, utcOffsetHours)
RECORD_MEMBERS(StartedPurchase, "Game.Common.User.Models.Current.StartedPurchase", productId, show, rewards)
RECORD_MEMBERS(MovesOfferSaveData, "Game.Common.User.Models.Current.MovesOfferSaveData", hasEverPurchased, dayShowCount,
               lastShowDate, hasPendingPurchase, pendingMovesPurchased)
RECORD_MEMBERS(OfferShowIterationEntry, "Game.Common.User.Models.Current.OfferShowIterationEntry", productId, screenName,
               showTimes)
RECORD_MEMBERS(OfferShowIterationData, "Game.Common.User.Models.Current.OfferShowIterationData", entries)

}
