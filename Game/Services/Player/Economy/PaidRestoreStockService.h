#pragma once

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Configuration {
struct PaidRestoreConfig;
struct SoftCurrencyConfig;
}

namespace Game::Services::Economy {

// Sells restores of the empty stock for coins. In each level the first restore is free, and each further one costs more
// than the one before. If the player undoes a restore, its price is refunded.
class PaidRestoreStockService {
public:
    PaidRestoreStockService(const Configuration::PaidRestoreConfig& restore,
                            const Configuration::SoftCurrencyConfig& currency, const Saves::UserDataService& userData,
                            Rewards::IRewardService& rewards)
        : m_restore(restore), m_currency(currency), m_userData(userData), m_rewards(rewards) {}

    // If the feature is off, restoring the stock is always free.
    bool IsFeatureEnabled() const;
    bool IsFreeRestoreAvailable() const { return m_paidRestoreCount == 0; }
    // Whether the last requested restore was free. False also if the player could not pay for it.
    bool IsLastFinishedRestoreFree() const { return m_lastFinishedRestoreCost == 0; }
    int32_t CurrentRestoreCost() const;

    // The number of restores in this level, including the free one. It is saved with the level.
    int32_t PaidRestoreCount() const { return m_paidRestoreCount; }
    void SetPaidRestoreCount(int32_t count) { m_paidRestoreCount = count; }

    bool TryPurchaseRestore();
    void RefundRestore();
    bool CanAffordRestore() const;

    // Call when a level starts or restarts.
    void Reset() { m_paidRestoreCount = 0; }

private:
    const Configuration::PaidRestoreConfig& m_restore;
    const Configuration::SoftCurrencyConfig& m_currency;
    const Saves::UserDataService& m_userData;
    Rewards::IRewardService& m_rewards;

    int32_t m_paidRestoreCount = 0;
    int32_t m_lastFinishedRestoreCost = 0;
};

}
