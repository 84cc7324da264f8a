#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Times are in the player's local time.
struct ShopData {
    Engine::StoredTime lastTimeCoinsForReward;  // when the shop's free coin packs last ran out; new ones come later
    bool adsRemoved = false;
    int32_t freePacksInRowCount = 0;           // number of free coin packs claimed since they last ran out
    std::optional<std::string> restoredNoAds;  // id of the product that removed the ads
    bool purchasedMade = false;
    int32_t pendingCoins = 0;  // above 0: the coins for the last won level were not added; only written by older versions
    Engine::StoredTime lastTimePurchased;

    RECORD(ShopData);
};

// Number of rewarded ads watched since `resetDate`, by purpose.
struct AdsLimitationState {
    Engine::StoredTime resetDate;
    int32_t reviveWatchedCount = 0;
    int32_t boosterWatchedCount = 0;
    int32_t starterBoosterWatchedCount = 0;

    RECORD(AdsLimitationState);
};

// The ad settings that were last reported to analytics.
struct AdSettingsSyncState {
    bool hasSyncedConfig = false;
    bool lastKnownAdaptiveAdsEnabled = false;
    bool lastKnownPayerRvLimitEnabled = false;
    std::string appliedSettingsHash;
    int32_t lastSeenLevel = INT32_MIN;  // the level that was started last, counted from 1; INT32_MIN if none

    RECORD(AdSettingsSyncState);
};

// Number of rewarded ads that a paying player has watched since `resetDate`, by placement.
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

struct QuestEntryData {
    std::optional<std::string> questId;
    int32_t status = 0;  // value of the enum QuestStatus
    int32_t progress = 0;
    int32_t stage = 0;

    RECORD(QuestEntryData);
};

struct QuestsData {
    std::vector<QuestEntryData> entries;

    RECORD(QuestsData);
};

}
