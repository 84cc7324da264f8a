#include "Game/Services/Foundation/Saves/Former/OldestUserData.h"

#include <algorithm>

#include "Engine/Records/Migrate.h"

namespace Game::Services::Saves {

namespace _0_1_72 {

RECORD_MEMBERS(CardSaveData, "Game.Common.Legacy.User.CardSaveData_V0", cardId, cardState)
RECORD_MEMBERS(PlayStackSaveData, "Game.Common.Legacy.User.PlayStackSaveData_V0", cards)
RECORD_MEMBERS(CardsDeckSaveData, "Game.Common.Legacy.User.CardsDeckSaveData_V0", deckCards, openedDeckCards)
RECORD_MEMBERS(HomeSlotSaveData, "Game.Common.Legacy.User.HomeSlotSaveData_V0", categoryCard, collectedWords, isLocked,
               isEmpty)
RECORD_MEMBERS(LevelSaveData, "Game.Common.Legacy.User.LevelSaveData_V0", levelId, currentMoves, levelHash, stacksData,
               deckData, homeSlotsData)
RECORD_MEMBERS(UserProgressData, "Game.Common.Legacy.User.UserProgressData_V0", currentLevel, boosterHintCount,
               boosterUndoCount, totalLevelCompleted, currentLevelSave, coinsCount, coinsStartAmountReceived,
               lastOpenedLevelId)
RECORD_MEMBERS(UserSettings, "Game.Common.Legacy.User.UserSettings_V0", soundEnabled, vibrationEnabled, secondSoundEnabled,
               secondVibrationEnabled)
RECORD_MEMBERS(RateUsData, "Game.Common.Legacy.User.RateUsData_V0", pendingToShowRateUs, canShowRateUs)
RECORD_MEMBERS(JokerTutorialData, "Game.Common.Legacy.User.JokerTutorialData_V0", tutorialShown)
RECORD_MEMBERS(ShopData, "Game.Common.Legacy.User.ShopData_V0", lastTimeCoinsForReward, adsRemoved, freePacksInRowCount,
               restoredNoAds, purchasedMade, pendingCoins, secondLastTimeCoinsForReward, secondAdsRemoved,
               secondFreePacksInRowCount, secondRestoredNoAds, secondPurchasedMade, secondPendingCoins)
RECORD_MEMBERS(AdsLimitationState, "Game.Common.Legacy.User.AdsLimitationState_V0", resetDate, reviveWatchedCount,
               boosterWatchedCount, secondResetDate, secondReviveWatchedCount, secondBoosterWatchedCount)
RECORD_MEMBERS(NoInternetData, "Game.Common.Legacy.User.NoInternetData_V0", levelsWithoutInternet)
RECORD_MEMBERS(UserData, "Game.Common.Legacy.User.UserData_V0", userProgress, userSettings, rateUsData, jokerTutorialData,
               shopData, adsLimitationState, formerNoInternet, schemaVersion)

Saves::UserData ToCurrent(const UserData& former) {
    auto data = Engine::Migrate<Saves::UserData>(former);
    // The count is negative in saves from versions without coins.
    data.userProgress.coinsCount = std::max(data.userProgress.coinsCount, 0);
    return data;
}

}

namespace _0_1_62 {

RECORD_MEMBERS(ShopData, "Game.Common.Legacy.User.ShopData_V0162", lastTimeCoinsForReward, adsRemoved, freePacksInRowCount,
               restoredNoAds, purchasedMade, formerPendingCoins)
RECORD_MEMBERS(AdsLimitationState, "Game.Common.Legacy.User.AdsLimitationState_V0162", resetDate, firstReviveWatchedCount,
               firstBoosterWatchedCount, reviveWatchedCount, boosterWatchedCount)
RECORD_MEMBERS(UserData, "Game.Common.Legacy.User.UserData_V0162", userProgress, userSettings, rateUsData, jokerTutorialData,
               shopData, adsLimitationState, schemaVersion)

// This version had no coins yet, so the player still receives the start amount.
Saves::UserData ToCurrent(const UserData& former) {
    auto data = Engine::Migrate<Saves::UserData>(former);
    data.userProgress.coinsCount = std::max(data.userProgress.coinsCount, 0);
    data.userProgress.coinsStartAmountReceived = false;
    data.userProgress.lastOpenedLevelId = 0;
    return data;
}

}

}
