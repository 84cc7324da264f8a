#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// Lives and the time until the next one. Times are whole seconds since 1970 (UTC); 0 is none.
struct LivesData {
    int32_t currentLives = 0;  // Lives held
    bool isInited = false;  // False until the lives feature becomes active for the player (its enable conditions hold)
    int32_t purchasesByAdsInDay = 0;  // Lives obtained by rewarded ads since the last daily reset
    int32_t purchasesByCurrencyInDay = 0;  // Lives bought with coins since the last daily reset
    int64_t limitsResetTime = 0;  // When the two daily counters are next reset
    int64_t startRestoreTime = 0;  // Start of the running life-restore period
    int64_t infiniteLivesFinishTime = 0;  // When infinite lives end
    int32_t reservedLivesAmount = 0;  // Carried over from older saves
    int64_t livesReservationTime = 0;  // Carried over from older saves
    // The daily limit of lives for rewarded ads that was last applied, if there was one
    bool adsLimitBucketEnabled = false;
    int32_t adsLimitBucketPerDay = 0;  // The per-day amount of that limit

    RECORD(LivesData);
};

// One promise of coins, with what analytics is told of it.
struct PendingCoinAward {
    int32_t amount = 0;  // Coins to credit
    std::optional<std::string> source;  // Analytics source of the grant
    std::optional<std::string> placement;  // Analytics placement of the grant
    std::optional<std::string> contentId;  // Analytics content id of the grant
    bool forPreviousLevel = false;  // The grant belongs to the level just finished, not to the current one
    bool trackAnalytics = false;  // Whether crediting it sends the item analytics event

    RECORD(PendingCoinAward);
};

// Coins that were promised and are still on their way to the counter. They are credited at the next start at the latest.
struct PendingCoinAwardsData {
    std::vector<PendingCoinAward> awards;  // Coin awards waiting to be credited, oldest first

    RECORD(PendingCoinAwardsData);
};

// One promised time of infinite lives.
struct PendingInfiniteLivesAward {
    int32_t seconds = 0;  // Duration of infinite lives to add, in seconds (always above 0 when scheduled)
    std::optional<std::string> source;  // Analytics source
    std::optional<std::string> placement;  // Analytics placement
    std::optional<std::string> contentId;  // Analytics content id
    std::optional<std::string> levelId;  // Level id reported with the analytics event, as text

    RECORD(PendingInfiniteLivesAward);
};

// The same for times of infinite lives.
struct PendingInfiniteLivesAwardsData {
    std::vector<PendingInfiniteLivesAward> awards;  // Infinite-lives awards waiting to be applied, oldest first

    RECORD(PendingInfiniteLivesAwardsData);
};

}
