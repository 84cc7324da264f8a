#pragma once

#include <span>
#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Rewards {

// The values are listed in RewardType.h. After a new value is added, only the files that include that header are
// recompiled.
enum class RewardType : int32_t;
constexpr std::span<const Engine::EnumName> NamesOf(RewardType*);

struct GameRewardEntry {
    RewardType type{};
    int32_t amount = 0;
    RECORD(GameRewardEntry);
};

// In the configuration, the type is a name: {"type": "Coins", "amount": 50}.
using ConfigRewardEntry = GameRewardEntry;

// NoAds only uses `isActive`, InfiniteLives uses `isActive` and `timeLeftSeconds`, and all other types use `count`.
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
    // Adds coins and infinite lives when their flight animation reaches the counter, not at once.
    bool deferCoins = false;
};

struct RewardSpendContext {
    std::string source;
    std::string reason;
    std::string placement;
    std::string levelId;
};

}
