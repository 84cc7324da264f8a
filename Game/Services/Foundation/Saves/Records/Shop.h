#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Free packs, removed ads and other marks of the shop. Times are the player's own.
struct ShopData {
    Engine::StoredTime lastTimeCoinsForReward;  // when the free packs of coins were last used up
    bool adsRemoved = false;
    int32_t freePacksInRowCount = 0;           // taken since then
    std::optional<std::string> restoredNoAds;  // the product whose removal of ads has been granted
    bool purchasedMade = false;
    int32_t pendingCoins = 0;  // of a won level, until they are credited
    Engine::StoredTime lastTimePurchased;

    RECORD(ShopData);
};

// Rewarded videos watched since the last reset, by what they were for. `NewUserData` starts the first day.
struct AdsLimitationState {
    Engine::StoredTime resetDate;
    int32_t reviveWatchedCount = 0;
    int32_t boosterWatchedCount = 0;
    int32_t starterBoosterWatchedCount = 0;

    RECORD(AdsLimitationState);
};

// The advertising settings that were last applied.
struct AdSettingsSyncState {
    bool hasSyncedConfig = false;
    bool lastKnownAdaptiveAdsEnabled = false;
    bool lastKnownPayerRvLimitEnabled = false;
    std::string appliedSettingsHash;
    int32_t lastSeenLevel = INT32_MIN;  // counted from 1; at first it is no level at all

    RECORD(AdSettingsSyncState);
};

// Rewarded videos that a paying player has watched since the last reset, by place.
struct PayerRvLimitData {
    Engine::StoredTime resetDate;
    int32_t outOfMovesWatchedCount = 0;
    int32_t noMovesWatchedCount = 0;
    int32_t needMoreLivesWatchedCount = 0;
    int32_t boosterWatchedCount = 0;
    int32_t starterBoosterWatchedCount = 0;
    int32_t reviveMovesOfferWatchedCount = 0;

    RECORD(PayerRvLimitData);
};

// How far one quest is.
struct QuestEntryData {
    std::optional<std::string> questId;
    int32_t status = 0;  // a QuestStatus
    int32_t progress = 0;
    int32_t stage = 0;

    RECORD(QuestEntryData);
};

// Quests that the player has met.
struct QuestsData {
    std::vector<QuestEntryData> entries;

    RECORD(QuestsData);
};

}
