#include "Game/Testers/Catalogues/LivesCheatService.h"

namespace Game::Testers {

void LivesCheatService::AddLives(int32_t count) { m_limited.AddLives(count); }

void LivesCheatService::SubtractLives(int32_t count) {
    Data().currentLives = std::max(0, Data().currentLives - count);
    m_limited.RefreshState();
    m_userData.SavePlayerData();
    m_limited.OnLifeSpent.Fire();
}

void LivesCheatService::SubtractInfiniteLivesMinutes(float minutes) {
    m_infinite.Subtract(Seconds(minutes));
    m_userData.SavePlayerData();
}

void LivesCheatService::SetPurchasesByAdsInDay(int32_t count) {
    Data().purchasesByAdsInDay = std::max(0, count);
    m_userData.SavePlayerData();
}

void LivesCheatService::SetPurchasesByCurrencyInDay(int32_t count) {
    Data().purchasesByCurrencyInDay = std::max(0, count);
    m_userData.SavePlayerData();
}

}
