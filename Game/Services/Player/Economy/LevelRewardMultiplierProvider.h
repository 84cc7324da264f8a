#pragma once

#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Configuration {
struct SoftCurrencyConfig;
}

namespace Game::Services::Economy {

// Holds the coins of the last won level that can be multiplied. Coins from the in-game streak are not included.
class RewardMultiplierCoinsTracker {
public:
    int32_t Total() const { return m_total; }
    void Track(int32_t amount) {
        if (amount > 0) m_total += amount;
    }
    void Reset() { m_total = 0; }

private:
    int32_t m_total = 0;
};

struct RewardMultiplierResult {
    int32_t finalRewardCount = 0;  // extra coins from the multiplier
    int32_t totalRewardCount = 0;  // total with the extra coins
    float multiplier = 1;
    bool hasMultiplier = false;
};

enum class MultipliedLevel : uint8_t { JustPlayed, Next };

// Returns the reward multiplier of a level, which depends on the level's difficulty. The coins in the result are always
// those of the last won level, so with MultipliedLevel::Next only the multiplier is useful.
class LevelRewardMultiplierProvider {
public:
    LevelRewardMultiplierProvider(const Configuration::SoftCurrencyConfig& config, const Levels::ILevelProvider& levels,
                                  const Saves::UserDataService& userData, const RewardMultiplierCoinsTracker& coins)
        : m_config(config), m_levels(levels), m_userData(userData), m_coins(coins) {}

    RewardMultiplierResult GetRewardMultiplierResult(MultipliedLevel level) const;

private:
    const Configuration::SoftCurrencyConfig& m_config;
    const Levels::ILevelProvider& m_levels;
    const Saves::UserDataService& m_userData;
    const RewardMultiplierCoinsTracker& m_coins;
};

}
