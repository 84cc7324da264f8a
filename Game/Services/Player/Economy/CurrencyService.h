#pragma once

#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Player/Inventory/InventoryService.h"

namespace Game::Services::Economy {

struct CurrencyAddData {
    int32_t amount = 0;
    std::string source;
    std::string placement;
    std::string contentId;
    bool forPreviousLevel = false;  // earned in the previous level, although the next one is already the current level
    bool trackAnalytics = true;
};

struct CurrencySpendData {
    int32_t cost = 0;
    std::string reason;
    std::string placement;
};

class CurrencyService {
public:
    CurrencyService(Inventory::InventoryService& inventory, const Saves::UserDataService& userData,
                    Analytics::IItemsAnalyticsService& analytics)
        : m_inventory(inventory), m_userData(userData), m_analytics(analytics) {}

    void Add(const Inventory::InventoryElementId& currency, const CurrencyAddData& data);
    bool TrySpend(const Inventory::InventoryElementId& currency, const CurrencySpendData& data);
    int32_t GetBalance(const Inventory::InventoryElementId& currency) const { return m_inventory.Get(currency).count; }

private:
    std::string LevelId() const { return std::to_string(m_userData.Data<Saves::UserProgressData>().lastOpenedLevelId); }

    Inventory::InventoryService& m_inventory;
    const Saves::UserDataService& m_userData;
    Analytics::IItemsAnalyticsService& m_analytics;
};

}
