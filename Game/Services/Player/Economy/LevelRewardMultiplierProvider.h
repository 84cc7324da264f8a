#pragma once

#include "Game/Services/Content/Levels/ILevelProvider.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Configuration {
struct SoftCurrencyConfig;
}

namespace Game::Services::Economy {

// Counts the coins that can be multiplied after a won level. Coins from the in-game streak are not included.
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

// Calculates the multiplied coins for a level. The multiplier depends on the level's difficulty.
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
