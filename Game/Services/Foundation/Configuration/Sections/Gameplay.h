#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Core/Context/InGameStreakConfig.h"
#include "Game/Core/Levels/LockerPattern.h"

namespace Game::Core {

inline namespace Context {
OUTSIDE_RECORD(StreakStage);
OUTSIDE_RECORD(InGameStreakConfig);
}

namespace Levels {
OUTSIDE_RECORD(PatternElement);
OUTSIDE_RECORD(LockerData);
OUTSIDE_RECORD(LockerPattern);
}

}

// `minLevel` is the first level, counted from 1, in which a feature is available.
namespace Game::Services::Configuration {

// Ignored: there is only one rule set.
struct CoreLogicConfig {
    std::string activeLogicType;
    RECORD(CoreLogicConfig);
};

struct AnimationsConfig {
    bool flipAnimationEnable = false;  // the longer animation for cards that are turned face up
    RECORD(AnimationsConfig);
};

// Boosters that are used within a level: the amount for a new player (`FromInstall`), for a watched ad (`PerRewarded`)
// and for a purchase with coins (`PerCoins`).
struct BoosterConfig {
    int32_t hintsFromInstall = 0;
    int32_t hintsPerRewarded = 0;
    int32_t undoFromInstall = 0;
    int32_t undoPerRewarded = 0;
    // Moves for continuing a lost level: for coins, and for watching an ad.
    int32_t amountMovesRevive = 0;
    int32_t amountMovesReviveAds = 0;
    int32_t undoPerCoins = 0;
    int32_t hintsPerCoins = 0;
    int32_t wildJokerFromInstall = 0;
    int32_t wildJokerPerRewarded = 0;
    int32_t wildJokerPerCoins = 0;
    RECORD(BoosterConfig);
};

// A level refers to a pattern by its index in the list, not by its id.
struct LockersConfig {
    bool enable = false;
    int32_t minLevel = 0;
    std::vector<Core::Levels::LockerPattern> patterns;
    RECORD(LockersConfig);
};

using Core::InGameStreakConfig;

// The events on the board for which the game praises the player.
struct CoreVisualFeedbackConfig {
    bool cardPlacement = false;
    bool firstCategory = false;
    bool secondToLastCategory = false;
    bool commonCategory = false;           // a completed category to which no other setting applies
    bool completedAtOnceCategory = false;  // a category completed in a single move
    bool fullFoundations = false;          // all home slots are filled
    RECORD(CoreVisualFeedbackConfig);
};

struct MissedValidMoveHintConfig {
    bool enable = false;
    int32_t minLevel = 0;
    std::vector<std::string> allowedCardTypes;
    RECORD(MissedValidMoveHintConfig);
};

struct DynamicDifficultyConfig {
    bool enable = false;
    int32_t minLevel = 0;
    // Two win rates in percent, the higher one first. Levels get harder above the first and easier below the second.
    // With fewer than two values, the difficulty does not change.
    std::vector<int32_t> winRateRange;
    // Change of the number of moves in percent. Negative: fewer moves.
    int32_t hardPenalty = 0;
    int32_t easyPenalty = 0;
    RECORD(DynamicDifficultyConfig);
};

enum class PlayerStatusType : uint8_t {
    NonPayer,
    Payer,
    PotentialPayer,
    SleepPayer,  // has bought something, but not within `payerDayLimit` days
};

// Deals a level in such a way that the player runs out of possible moves late in the level and needs a joker to go on.
struct PaywallConfig {
    bool enable = false;
    bool isPotentialPayer = false;  // players who have never bought anything count as PotentialPayer
    int32_t minLevel = 0;
    int32_t paywallAttempts = 0;                  // how many restarts of a level get such a deal; 0: no such deals
    int32_t payerDayLimit = 0;                    // a player counts as Payer for this many days after a purchase
    std::vector<PlayerStatusType> payerTypeList;  // only players with one of these statuses get such deals
    std::vector<std::string> campaignList;        // unused
    RECORD(PaywallConfig);
};

// Makes the player pay coins for restoring the stock, except for the first time in a level. The prices are in
// SoftCurrencyConfig.
struct PaidRestoreConfig {
    bool enable = false;
    int32_t minLevel = 0;
    bool restartBubbleEnable = false;  // offers a restart if the player is stuck and can't pay for restoring the stock
    float restartBubbleDelaySec = 0;   // unused
    RECORD(PaidRestoreConfig);
};

}
