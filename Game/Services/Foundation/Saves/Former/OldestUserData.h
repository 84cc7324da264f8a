#pragma once

#include "Game/Services/Foundation/Saves/Records/UserData.h"

// The formats of the player's save before version 1.13.0. Members are copied to the current records by name. Members
// without a counterpart there are dropped, such as the duplicates (`second...`) and the level in progress. A member
// called `former...` was renamed here, so that it is not copied.
namespace Game::Services::Saves {

namespace _0_1_72 {

struct CardSaveData {
    std::string cardId;
    int32_t cardState = 0;
    RECORD(CardSaveData);
};

struct PlayStackSaveData {
    std::vector<CardSaveData> cards;
    RECORD(PlayStackSaveData);
};

struct CardsDeckSaveData {
    std::vector<CardSaveData> deckCards;
    std::vector<CardSaveData> openedDeckCards;
    RECORD(CardsDeckSaveData);
};

struct HomeSlotSaveData {
    CardSaveData categoryCard;
    std::vector<CardSaveData> collectedWords;
    bool isLocked = false;
    bool isEmpty = false;
    RECORD(HomeSlotSaveData);
};

struct LevelSaveData {
    int32_t levelId = 0;
    int32_t currentMoves = 0;
    std::string levelHash;
    std::vector<PlayStackSaveData> stacksData;
    CardsDeckSaveData deckData;
    std::vector<HomeSlotSaveData> homeSlotsData;
    RECORD(LevelSaveData);
};

struct UserProgressData {
    int32_t currentLevel = 0;
    int32_t boosterHintCount = 0;
    int32_t boosterUndoCount = 0;
    int32_t totalLevelCompleted = 0;
    LevelSaveData currentLevelSave;
    int32_t coinsCount = 0;
    bool coinsStartAmountReceived = false;
    int32_t lastOpenedLevelId = 0;
    RECORD(UserProgressData);
};

struct UserSettings {
    bool soundEnabled = false;
    bool vibrationEnabled = false;
    bool secondSoundEnabled = false;
    bool secondVibrationEnabled = false;
    RECORD(UserSettings);
};

struct RateUsData {
    bool pendingToShowRateUs = false;
    bool canShowRateUs = false;
    RECORD(RateUsData);
};

struct JokerTutorialData {
    bool tutorialShown = false;
    RECORD(JokerTutorialData);
};

struct ShopData {
    Engine::StoredTime lastTimeCoinsForReward;
    bool adsRemoved = false;
    int32_t freePacksInRowCount = 0;
    std::optional<std::string> restoredNoAds;
    bool purchasedMade = false;
    int32_t pendingCoins = 0;
    Engine::StoredTime secondLastTimeCoinsForReward;
    bool secondAdsRemoved = false;
    int32_t secondFreePacksInRowCount = 0;
    std::string secondRestoredNoAds;
    bool secondPurchasedMade = false;
    int32_t secondPendingCoins = 0;
    RECORD(ShopData);
};

struct AdsLimitationState {
    Engine::StoredTime resetDate;
    int32_t reviveWatchedCount = 0;
    int32_t boosterWatchedCount = 0;
    Engine::StoredTime secondResetDate;
    int32_t secondReviveWatchedCount = 0;
    int32_t secondBoosterWatchedCount = 0;
    RECORD(AdsLimitationState);
};

struct NoInternetData {
    int32_t levelsWithoutInternet = 0;
    RECORD(NoInternetData);
};

struct UserData {
    std::optional<UserProgressData> userProgress;
    std::optional<UserSettings> userSettings;
    std::optional<RateUsData> rateUsData;
    std::optional<JokerTutorialData> jokerTutorialData;
    std::optional<ShopData> shopData;
    std::optional<AdsLimitationState> adsLimitationState;
    std::optional<NoInternetData> formerNoInternet;
    int32_t schemaVersion = 0;
    RECORD(UserData);
};

Saves::UserData ToCurrent(const UserData& former);

}

namespace _0_1_62 {

// `pendingCoins` has another name here, so that it is not copied: this version had no coins yet.
struct ShopData {
    Engine::StoredTime lastTimeCoinsForReward;
    bool adsRemoved = false;
    int32_t freePacksInRowCount = 0;
    std::optional<std::string> restoredNoAds;
    bool purchasedMade = false;
    int32_t formerPendingCoins = 0;
    RECORD(ShopData);
};

// This version wrote two pairs of counts. Only the second pair is valid.
struct AdsLimitationState {
    Engine::StoredTime resetDate;
    int32_t firstReviveWatchedCount = 0;
    int32_t firstBoosterWatchedCount = 0;
    int32_t reviveWatchedCount = 0;
    int32_t boosterWatchedCount = 0;
    RECORD(AdsLimitationState);
};

struct UserData {
    std::optional<_0_1_72::UserProgressData> userProgress;
    std::optional<_0_1_72::UserSettings> userSettings;
    std::optional<_0_1_72::RateUsData> rateUsData;
    std::optional<_0_1_72::JokerTutorialData> jokerTutorialData;
    std::optional<ShopData> shopData;
    std::optional<AdsLimitationState> adsLimitationState;
    int32_t schemaVersion = 0;
    RECORD(UserData);
};

Saves::UserData ToCurrent(const UserData& former);

}

}
