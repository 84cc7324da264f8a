#include "Game/Services/Foundation/Saves/Records/Shop.h"

namespace Game::Services::Saves {

RECORD_MEMBERS(ShopData, "Game.Common.User.Models.Current.ShopData", lastTimeCoinsForReward, adsRemoved, freePacksInRowCount,
               restoredNoAds, purchasedMade, pendingCoins, lastTimePurchased)
RECORD_MEMBERS(AdsLimitationState, "Game.Common.User.Models.Current.AdsLimitationState", resetDate, reviveWatchedCount,
               boosterWatchedCount, starterBoosterWatchedCount)
RECORD_MEMBERS(AdSettingsSyncState, "Game.Common.User.Models.Current.AdSettingsSyncState", hasSyncedConfig,
               lastKnownAdaptiveAdsEnabled, lastKnownPayerRvLimitEnabled, appliedSettingsHash, lastSeenLevel)
RECORD_MEMBERS(PayerRvLimitData, "Game.Common.User.Models.Current.PayerRvLimitData", resetDate, outOfMovesWatchedCount,
               noMovesWatchedCount, needMoreLivesWatchedCount, boosterWatchedCount, starterBoosterWatchedCount,
               reviveMovesOfferWatchedCount)
RECORD_MEMBERS(QuestEntryData, "Game.Common.User.Models.Current.QuestEntryData", questId, status, progress, stage)
RECORD_MEMBERS(QuestsData, "Game.Common.User.Models.Current.QuestsData", entries)

}
