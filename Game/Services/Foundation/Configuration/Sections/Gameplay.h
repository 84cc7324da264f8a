#pragma once

#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Game/Core/Context/InGameStreakConfig.h"
#include "Game/Core/Levels/LockerPattern.h"

// What happens within a level. A `minLevel` is the first level, as the player counts them, in which something is there.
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

namespace Game::Services::Configuration {

// The rules of the game by their name. There is only one set of them, whatever stands here.
struct CoreLogicConfig {
    std::string activeLogicType;
    RECORD(CoreLogicConfig);
};

struct AnimationsConfig {
    bool flipAnimationEnable = false;  // cards that are turned face up
    RECORD(AnimationsConfig);
};

// Boosters that are used within a level: what a new player starts with, and what one purchase brings.
struct BoosterConfig {
    int32_t hintsFromInstall = 0;
    int32_t hintsPerRewarded = 0;  // for watching an advertisement
    int32_t undoFromInstall = 0;
    int32_t undoPerRewarded = 0;
    // Moves for going on with a level that was lost, for coins and for an advertisement.
    int32_t amountMovesRevive = 0;
    int32_t amountMovesReviveAds = 0;
    int32_t undoPerCoins = 0;
    int32_t hintsPerCoins = 0;
    int32_t wildJokerFromInstall = 0;
    int32_t wildJokerPerRewarded = 0;
    int32_t wildJokerPerCoins = 0;
    RECORD(BoosterConfig);
};

// Which levels have lockers, and where these lie. Levels name a pattern by its place in the list, not by its id.
struct LockersConfig {
    bool enable = false;
    int32_t minLevel = 0;
    std::vector<Core::Levels::LockerPattern> patterns;
    RECORD(LockersConfig);
};

using Core::InGameStreakConfig;

// What the board cheers at.
struct CoreVisualFeedbackConfig {
    bool cardPlacement = false;
    bool firstCategory = false;
    bool secondToLastCategory = false;
    bool commonCategory = false;           // any other
    bool completedAtOnceCategory = false;  // in one go
    bool fullFoundations = false;          // every home slot taken
    RECORD(CoreVisualFeedbackConfig);
};

// Points out a move that the player has passed over.
struct MissedValidMoveHintConfig {
    bool enable = false;
    int32_t minLevel = 0;
    std::vector<std::string> allowedCardTypes;  // only moves of these cards
    RECORD(MissedValidMoveHintConfig);
};

// Makes levels harder for those who win nearly always, and easier for those who often lose.
struct DynamicDifficultyConfig {
    bool enable = false;
    int32_t minLevel = 0;
    // Harder above the first one, easier below the second one: wins in percent. Fewer than two change nothing.
    std::vector<int32_t> winRateRange;
    // What is added to the moves, in percent. Below 0, there are fewer.
    int32_t hardPenalty = 0;
    int32_t easyPenalty = 0;
    RECORD(DynamicDifficultyConfig);
};

enum class PlayerStatusType : uint8_t {
    NonPayer,
    Payer,
    PotentialPayer,
    SleepPayer,  // has bought something, but not lately
};

// Deals a level so that no move is left in the end, and only a purchase wins it.
struct PaywallConfig {
    bool enable = false;
    bool isPotentialPayer = false;  // what somebody counts as who has never bought anything
    int32_t minLevel = 0;
    int32_t paywallAttempts = 0;                  // so often at most
    int32_t payerDayLimit = 0;                    // days for which a purchase makes a payer
    std::vector<PlayerStatusType> payerTypeList;  // who gets such levels
    std::vector<std::string> campaignList;        // not in use
    RECORD(PaywallConfig);
};

// Turning the waste over once more for coins. The prices are in SoftCurrencyConfig.
struct PaidRestoreConfig {
    bool enable = false;
    int32_t minLevel = 0;
    bool restartBubbleEnable = false;
    float restartBubbleDelaySec = 0;  // not in use
    RECORD(PaidRestoreConfig);
};

}
