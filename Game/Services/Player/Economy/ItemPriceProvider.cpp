#include "Game/Services/Player/Economy/ItemPriceProvider.h"

#include <algorithm>
#include <cmath>

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"

namespace Game::Services::Economy {

static int32_t GetItemCost(int32_t earlierPurchases, const Configuration::ContinueGameItemPriceConfig& config) {
    constexpr float Highest = 1'000'000'000;
    int32_t price = config.price;
    for (int32_t i = 0; i < std::min(earlierPurchases, config.countOfMultiplay); ++i) {
        const float dearer = std::floor(config.coefficient * static_cast<float>(price) / 10) * 10;
        price = static_cast<int32_t>(std::clamp(dearer, 0.0f, Highest));
    }
    return price;
}

int32_t ItemPriceProvider::GetItemCostByType(CoinsPurchaseType type) const {
    switch (type) {
        case CoinsPurchaseType::Moves:
            return GetItemCost(m_level.movesForCoinsUsed, m_config.outOfMoves);
        case CoinsPurchaseType::Joker:
            return GetItemCost(m_level.jokerUsed, m_config.noMovesLeft);
        case CoinsPurchaseType::Hint:
            return m_config.boosterPrices.boosterHint;
        case CoinsPurchaseType::Undo:
            return m_config.boosterPrices.boosterUndo;
        case CoinsPurchaseType::JokerBooster:
            return m_config.boosterPrices.boosterWildJoker;
        default:
            return 0;
    }
}

int32_t ItemPriceProvider::CoinsSpentOnMoves() const {
    int32_t coins = 0;
    for (int32_t i = 0; i < m_level.movesForCoinsUsed; ++i) coins += GetItemCost(i, m_config.outOfMoves);
    return coins;
}

}
