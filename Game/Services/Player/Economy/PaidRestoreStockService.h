#pragma once

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Configuration {
struct PaidRestoreConfig;
struct SoftCurrencyConfig;
}

namespace Game::Services::Economy {

// What it costs to turn the empty stock over: nothing for the first time in a level, and more each time after that. An undo
// gives the price back.
class PaidRestoreStockService {
public:
    PaidRestoreStockService(const Configuration::PaidRestoreConfig& restore,
                            const Configuration::SoftCurrencyConfig& currency, const Saves::UserDataService& userData,
                            Rewards::IRewardService& rewards)
        : m_restore(restore), m_currency(currency), m_userData(userData), m_rewards(rewards) {}

    // While it is off, the stock turns for nothing.
    bool IsFeatureEnabled() const;
    bool IsFreeRestoreAvailable() const { return m_paidRestoreCount == 0; }
    // Of the last one that was asked for, whether it could be paid or not.
    bool IsLastFinishedRestoreFree() const { return m_lastFinishedRestoreCost == 0; }
    int32_t CurrentRestoreCost() const;

    // Turnings in this level, the free one included. They are kept with the level.
    int32_t PaidRestoreCount() const { return m_paidRestoreCount; }
    void SetPaidRestoreCount(int32_t count) { m_paidRestoreCount = count; }

    // False if the player cannot pay.
    bool TryPurchaseRestore();
    void RefundRestore();
    bool CanAffordRestore() const;

    // For a new level.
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
