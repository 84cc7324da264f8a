#pragma once

#include <span>
#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Rewards {

// Its values are in RewardType.h, so that a new one has only those compiled that ask for a kind.
enum class RewardType : int32_t;
constexpr std::span<const Engine::EnumName> NamesOf(RewardType*);

// Something that the player gets, and how much of it.
struct GameRewardEntry {
    RewardType type{};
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
