#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Free packs, removed ads and other marks of the shop.
struct ShopData {
    // Local time at which the run of free rewarded coin packs last reached the shop's limit
    Engine::StoredTime lastTimeCoinsForReward;
    bool adsRemoved = false;  // Ads are removed
    int32_t freePacksInRowCount = 0;  // Free rewarded coin packs taken since the last cooldown began
    // Product id of the no-ads product variant whose reward has been granted, by purchase or by restore
    std::optional<std::string> restoredNoAds;
    // At least one purchase has been processed, or an owned no-ads product was found at synchronization
    bool purchasedMade = false;
    int32_t pendingCoins = 0;  // Coins of a level win that the win screen has recorded and not yet credited
    Engine::StoredTime lastTimePurchased;  // Local time of the last processed purchase

    RECORD(ShopData);
};

// Rewarded videos watched today, by what they were for. `NewUserData` starts the day.
struct AdsLimitationState {
    Engine::StoredTime resetDate;  // Moment of the last daily reset of the three counts
    int32_t reviveWatchedCount = 0;  // Rewarded videos watched since the last reset for a revive
    int32_t boosterWatchedCount = 0;  // Rewarded videos watched since the last reset for a booster
    int32_t starterBoosterWatchedCount = 0;  // Rewarded videos watched since the last reset for a starter booster

    RECORD(AdsLimitationState);
};

// The advertising settings that were last applied.
struct AdSettingsSyncState {
    bool hasSyncedConfig = false;  // An ad-settings snapshot has been applied and reported at least once
    // Value of the feature flag "feature.adaptive_ads" when the settings were last applied
    bool lastKnownAdaptiveAdsEnabled = false;
    // Value of the feature flag "feature.payer_rv_limit" when the settings were last applied
    bool lastKnownPayerRvLimitEnabled = false;
    std::string appliedSettingsHash;  // Fingerprint text of the ad-settings snapshot last applied
    int32_t lastSeenLevel = INT32_MIN;  // The level number (current level index + 1) at the last level check

    RECORD(AdSettingsSyncState);
};

// Rewarded videos that a paying player has watched today, by place.
struct PayerRvLimitData {
    Engine::StoredTime resetDate;  // Moment of the last daily reset
    int32_t outOfMovesWatchedCount = 0;  // Count of placement OutOfMoves (0)
    int32_t noMovesWatchedCount = 0;  // Count of placement NoMoves (1)
    int32_t needMoreLivesWatchedCount = 0;  // Count of placement NeedMoreLives (2)
    int32_t boosterWatchedCount = 0;  // Count of placement Booster (3)
    int32_t starterBoosterWatchedCount = 0;  // Count of placement StarterBooster (4)
    int32_t reviveMovesOfferWatchedCount = 0;  // Count of placement ReviveMovesOffer (5)

    RECORD(PayerRvLimitData);
};

// How far one quest is.
struct QuestEntryData {
    std::optional<std::string> questId;  // The quest's id
    int32_t status = 0;  // The quest's status
    int32_t progress = 0;  // The quest's progress count
    int32_t stage = 0;  // The current stage of a staged quest

    RECORD(QuestEntryData);
};

// Quests that the player has met.
struct QuestsData {
    std::vector<QuestEntryData> entries;  // One entry per saved quest

    RECORD(QuestsData);
};

}
