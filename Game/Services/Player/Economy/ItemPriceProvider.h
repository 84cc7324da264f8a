#pragma once

#include "Game/Services/Content/Levels/Progress/LevelProgressData.h"

namespace Game::Services::Configuration {
struct SoftCurrencyConfig;
}

namespace Game::Services::Economy {

enum class CoinsPurchaseType : int32_t { Moves, Joker, Hint, Undo, JokerBooster, RestoreStock, Magnet, Hammer };

// Says what things cost within a level. Going on with a lost one gets dearer each time.
class ItemPriceProvider {
public:
    ItemPriceProvider(const Configuration::SoftCurrencyConfig& config, const Levels::Progress::LevelProgressData& level)
        : m_config(config), m_level(level) {}

    // 0 for what others sell.
    int32_t GetItemCostByType(CoinsPurchaseType type) const;
    // What the player has paid in this level for more moves.
    int32_t CoinsSpentOnMoves() const;

private:
    const Configuration::SoftCurrencyConfig& m_config;
    const Levels::Progress::LevelProgressData& m_level;
};

}
