#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// Times are in seconds since 1970 (UTC); 0 means none.
struct LivesData {
    int32_t currentLives = 0;
    bool isInited = false;  // true once the player needs lives to play; until then, each start of the game refills them
    int32_t purchasesByAdsInDay = 0;
    int32_t purchasesByCurrencyInDay = 0;  // determines the price of the next purchase
    int64_t limitsResetTime = 0;           // the next midnight (UTC), when the two counts above are reset
    int64_t startRestoreTime = 0;          // when the timer for the next life was started
    int64_t infiniteLivesFinishTime = 0;
    int32_t reservedLivesAmount = 0;  // this and the next member are only used by older versions
    int64_t livesReservationTime = 0;
    // The daily limit of ads for lives at the last check. Only used if the limit depends on the player's level. When
    // the limit changes, `purchasesByAdsInDay` starts again at 0.
    bool adsLimitBucketEnabled = false;  // false: no limit
    int32_t adsLimitBucketPerDay = 0;

    RECORD(LivesData);
};

struct PendingCoinAward {
    int32_t amount = 0;
    std::optional<std::string> source;
    std::optional<std::string> placement;
    std::optional<std::string> contentId;
    bool forPreviousLevel = false;  // belongs to the level just finished, although the next level is already the current one
    bool trackAnalytics = false;

    RECORD(PendingCoinAward);
};

// Coins that are still flying to the counter. They are added to the balance when they arrive, when the game is paused, or
// at the next start.
struct PendingCoinAwardsData {
    std::vector<PendingCoinAward> awards;

    RECORD(PendingCoinAwardsData);
};

struct PendingInfiniteLivesAward {
    int32_t seconds = 0;
    std::optional<std::string> source;
    std::optional<std::string> placement;
    std::optional<std::string> contentId;
    std::optional<std::string> levelId;

    RECORD(PendingInfiniteLivesAward);
};

// Infinite lives that are still flying to the counter. Handled like PendingCoinAwardsData.
struct PendingInfiniteLivesAwardsData {
    std::vector<PendingInfiniteLivesAward> awards;

    RECORD(PendingInfiniteLivesAwardsData);
};

}
