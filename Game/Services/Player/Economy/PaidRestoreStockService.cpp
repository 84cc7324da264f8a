#include "Game/Services/Player/Economy/PaidRestoreStockService.h"

#include "Game/Services/Foundation/Configuration/Sections/Economy.h"
#include "Game/Services/Foundation/Configuration/Sections/Gameplay.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"

namespace Game::Services::Economy {

using Rewards::RewardType;

bool PaidRestoreStockService::IsFeatureEnabled() const {
    return m_restore.enable && m_currency.enable && m_userData.LevelNumber() >= m_restore.minLevel;
}

int32_t PaidRestoreStockService::CurrentRestoreCost() const {
    if (m_paidRestoreCount == 0) return 0;
    return m_currency.paidRestoreCost + m_currency.paidRestoreAddCost * (m_paidRestoreCount - 1);
}

bool PaidRestoreStockService::TryPurchaseRestore() {
    m_lastFinishedRestoreCost = 0;
    if (!IsFeatureEnabled()) return true;
    if (!IsFreeRestoreAvailable()) {
        m_lastFinishedRestoreCost = CurrentRestoreCost();
        const bool isPaid = m_rewards.TrySpend({RewardType::Coins, m_lastFinishedRestoreCost},
                                               {.reason = "paid_restore_stock", .placement = "paid_restore_stock"});
        if (!isPaid) return false;
    }
    ++m_paidRestoreCount;
    return true;
}

void PaidRestoreStockService::RefundRestore() {
    if (!IsFeatureEnabled() || m_paidRestoreCount < 1) return;
    --m_paidRestoreCount;
    // After the decrement, CurrentRestoreCost is the price that the player has paid. For the free restore it is 0.
    m_rewards.Give({RewardType::Coins, CurrentRestoreCost()}, {.source = "restore_stock", .placement = "restore_stock"});
}

bool PaidRestoreStockService::CanAffordRestore() const {
    return !IsFeatureEnabled() || IsFreeRestoreAvailable() ||
           m_rewards.GetBalance(RewardType::Coins).count >= CurrentRestoreCost();
}

}
