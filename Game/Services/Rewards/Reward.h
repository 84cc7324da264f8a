#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Rewards {

enum class RewardType : int32_t {
    None = 0,
    Coins = 1,
    Keys = 2,
    PiggyBankCoins = 3,
    Puzzles = 4,
    DiggingTokens = 5,
    CascadeEventToken = 6,
    Stars = 7,
    Hint = 500,
    Undo = 501,
    Joker = 502,
    Magnet = 503,
    Hammer = 504,
    NoAds = 1000,
    ReviveMoves = 1001,
    InfiniteLives = 1500,  // for so many seconds
};
ENUM_NAMES(RewardType, None, Coins, Keys, PiggyBankCoins, Puzzles, DiggingTokens, CascadeEventToken, Stars, Hint, Undo,
           Joker, Magnet, Hammer, NoAds, ReviveMoves, InfiniteLives)

// Something that the player gets, and how much of it.
struct GameRewardEntry {
    RewardType type = RewardType::None;
    int32_t amount = 0;
    RECORD(GameRewardEntry);
};

// In configuration the type stands by its name: {"type": "Coins", "amount": 50}.
using ConfigRewardEntry = GameRewardEntry;

// What the player has of one kind: a number, a state, or a state that ends.
struct RewardBalance {
    int32_t count = 0;
    bool isActive = false;
    float timeLeftSeconds = 0;
};

// Where a reward comes from, for analytics.
struct RewardContext {
    std::string source;
    std::string placement;
    std::string contentId;
    std::string levelId;
    // Coins and lives are credited when they have flown to their counter, not at once.
    bool deferCoins = false;
};

// What something is spent for.
struct RewardSpendContext {
    std::string source;
    std::string reason;
    std::string placement;
    std::string levelId;
};

}
