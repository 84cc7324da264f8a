#include "Game/Services/Trade/Ads/Policies/PaywallService.h"
#include "Game/Services/Foundation/Saves/Records/Progress.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

#include <algorithm>

namespace Game::Services::Ads::inline Policies {

using Configuration::PlayerStatusType;

PlayerStatusType PaywallService::GetPlayerStatus() const {
    const auto& shop = m_userData.Data<Saves::ShopData>();
    const auto sincePurchase = Engine::ToLocal(m_clock.UtcNow()) - shop.lastTimePurchased.Local();
    if (sincePurchase <= std::chrono::days(m_config.payerDayLimit)) return PlayerStatusType::Payer;
    if (shop.purchasedMade) return PlayerStatusType::SleepPayer;
    return m_config.isPotentialPayer ? PlayerStatusType::PotentialPayer : PlayerStatusType::NonPayer;
}

bool PaywallService::IsPaywallPlayer() const {
    return std::ranges::find(m_config.payerTypeList, GetPlayerStatus()) != m_config.payerTypeList.end();
}

bool PaywallService::IsPaywallAvailable() const {
    const auto& progress = m_userData.Data<Saves::UserProgressData>();
    return m_config.enable && progress.currentLevel + 1 >= m_config.minLevel && IsPaywallPlayer() &&
           progress.paywallAttempts < m_config.paywallAttempts;
}

Core::PaywallStrategyType PaywallService::GetPaywallStrategyType(bool isLevelPaywall) {
    if (!isLevelPaywall || !IsPaywallAvailable()) return Core::PaywallStrategyType::None;
    ++m_userData.Data<Saves::UserProgressData>().paywallAttempts;
    m_userData.SavePlayerData();
    return Core::PaywallStrategyType::NoPossibleMoves;
}

}
