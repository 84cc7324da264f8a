#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::Services::Saves {

// Lives and the time until the next one. Times are whole seconds since 1970 (UTC); 0 is none.
struct LivesData {
    int32_t currentLives = 0;
    bool isInited = false;  // until the player has lives at all, every start sets this record anew
    int32_t purchasesByAdsInDay = 0;
    int32_t purchasesByCurrencyInDay = 0;  // each makes the next one dearer
    int64_t limitsResetTime = 0;           // when the two counts above start again: the next midnight, UTC
    int64_t startRestoreTime = 0;          // since when the next life is on its way
    int64_t infiniteLivesFinishTime = 0;
    int32_t reservedLivesAmount = 0;  // this and the next are left over from older versions
    int64_t livesReservationTime = 0;
    // The daily limit for advertisements that was last applied. When it changes, their count starts again.
    bool adsLimitBucketEnabled = false;
    int32_t adsLimitBucketPerDay = 0;

    RECORD(LivesData);
};

// One promise of coins, with what analytics is told of it.
struct PendingCoinAward {
    int32_t amount = 0;
    std::optional<std::string> source;
    std::optional<std::string> placement;
    std::optional<std::string> contentId;
    bool forPreviousLevel = false;  // it belongs to the level just finished, though the next one counts already
    bool trackAnalytics = false;

    RECORD(PendingCoinAward);
};

// Coins that were promised and are still on their way to the counter. They are credited at the next start at the latest.
struct PendingCoinAwardsData {
    std::vector<PendingCoinAward> awards;  // the oldest first

    RECORD(PendingCoinAwardsData);
};

// One promised time of infinite lives.
struct PendingInfiniteLivesAward {
    int32_t seconds = 0;
    std::optional<std::string> source;
    std::optional<std::string> placement;
    std::optional<std::string> contentId;
    std::optional<std::string> levelId;

    RECORD(PendingInfiniteLivesAward);
};

// The same for times of infinite lives.
struct PendingInfiniteLivesAwardsData {
    std::vector<PendingInfiniteLivesAward> awards;  // the oldest first

    RECORD(PendingInfiniteLivesAwardsData);
};

}
