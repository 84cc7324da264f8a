#pragma once

#include "Game/Services/Content/Levels/Progress/LevelProgressData.h"

namespace Game::Services::Configuration {
struct SoftCurrencyConfig;
}

namespace Game::Services::Economy {

enum class CoinsPurchaseType : int32_t { Moves, Joker, Hint, Undo, JokerBooster, RestoreStock, Magnet, Hammer };

// The price for continuing a lost level rises with each purchase, up to a limit.
class ItemPriceProvider {
public:
    ItemPriceProvider(const Configuration::SoftCurrencyConfig& config, const Levels::Progress::LevelProgressData& level)
        : m_config(config), m_level(level) {}

    // Returns 0 for items whose price is defined elsewhere.
    int32_t GetItemCostByType(CoinsPurchaseType type) const;
    // The coins that the player has paid in this level to continue with more moves. The special offer at the bottom of
    // the out-of-moves window is not included (see LevelProgressData::MovesOffer).
    int32_t CoinsSpentOnMoves() const;

private:
    const Configuration::SoftCurrencyConfig& m_config;
    const Levels::Progress::LevelProgressData& m_level;
};

}
