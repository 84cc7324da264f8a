#include "Game/Services/Player/Economy/CurrencyService.h"

namespace Game::Services::Economy {

using Inventory::InventoryElementId;

static std::string NameForAnalytics(const InventoryElementId& currency) {
    return std::string(currency == Inventory::InventoryElements::Coins ? currency.analyticsKey : currency.key);
}

void CurrencyService::Add(const InventoryElementId& currency, const CurrencyAddData& data) {
    const int32_t balance = m_inventory.Add(currency, data.amount).amountAfter;
    if (!data.trackAnalytics) return;
    m_analytics.TrackItemCollected({.source = data.source,
                                    .itemName = NameForAnalytics(currency),
                                    .placement = data.placement,
                                    .contentId = data.contentId,
                                    .itemsLeft = balance,
                                    .itemsCollected = data.amount,
                                    .levelId = LevelId(),
                                    .forPreviousLevel = data.forPreviousLevel});
}

bool CurrencyService::TrySpend(const InventoryElementId& currency, const CurrencySpendData& data) {
    const auto spent = m_inventory.TrySpend(currency, data.cost);
    if (!spent) return false;
    m_analytics.TrackItemUsed({.reason = data.reason,
                               .placement = data.placement,
                               .itemName = NameForAnalytics(currency),
                               .itemsLeft = spent.amountAfter,
                               .itemsUsed = data.cost,
                               .levelId = LevelId()});
    return true;
}

}
