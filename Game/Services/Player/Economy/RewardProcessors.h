#pragma once

#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Lives/IInfiniteLives.h"
#include "Game/Services/Trade/Ads/IAdsService.h"

namespace Game::Services::Economy {

using Rewards::GameRewardEntry;
using Rewards::IRewardProcessor;
using Rewards::RewardBalance;
using Rewards::RewardContext;
using Rewards::RewardSpendContext;
using Rewards::RewardType;

class CoinsRewardProcessor : public IRewardProcessor {
public:
    CoinsRewardProcessor(CoinAwardService& awards, CurrencyService& currencies)
        : m_awards(awards), m_currencies(currencies) {}

    std::vector<RewardType> RewardTypes() const override { return {RewardType::Coins}; }
    void Process(const GameRewardEntry& reward, const RewardContext& context) override;
    RewardBalance GetBalance(RewardType type) const override;
    bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) override;

private:
    CoinAwardService& m_awards;
    CurrencyService& m_currencies;
};

// Handles all types of reward that have no processor of their own. Adds the reward to the inventory element that has
// the same name as the type.
class InventoryRewardProcessor : public IRewardProcessor {
public:
    explicit InventoryRewardProcessor(Inventory::InventoryService& inventory) : m_inventory(inventory) {}

    std::vector<RewardType> RewardTypes() const override { return {RewardType::None}; }
    bool CanProcess(RewardType type) const override;
    void Process(const GameRewardEntry& reward, const RewardContext& context) override;
    RewardBalance GetBalance(RewardType type) const override;
    bool TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) override;

private:
    Inventory::InventoryService& m_inventory;
};

class NoAdsRewardProcessor : public IRewardProcessor {
public:
    // `ads` is null if no IAdsService is registered.
    NoAdsRewardProcessor(Saves::UserDataService& userData, Ads::IAdsService* ads) : m_userData(userData), m_ads(ads) {}

    std::vector<RewardType> RewardTypes() const override { return {RewardType::NoAds}; }
    void Process(const GameRewardEntry& reward, const RewardContext& context) override;
    RewardBalance GetBalance(RewardType type) const override;
    bool TrySpend(const GameRewardEntry&, const RewardSpendContext&) override { return false; }

private:
    Saves::UserDataService& m_userData;
    Ads::IAdsService* m_ads;
};

// The amount is a duration in seconds.
class InfiniteLivesRewardProcessor : public IRewardProcessor {
public:
    InfiniteLivesRewardProcessor(Lives::IInfiniteLivesModule& lives, Lives::IInfiniteLivesTimeLeftProvider& timeLeft,
                                 Lives::IInfiniteLivesAwardService& awards)
        : m_lives(lives), m_timeLeft(timeLeft), m_awards(awards) {}

    std::vector<RewardType> RewardTypes() const override { return {RewardType::InfiniteLives}; }
    void Process(const GameRewardEntry& reward, const RewardContext& context) override;
    RewardBalance GetBalance(RewardType type) const override;
    bool TrySpend(const GameRewardEntry&, const RewardSpendContext&) override { return false; }

private:
    Lives::IInfiniteLivesModule& m_lives;
    Lives::IInfiniteLivesTimeLeftProvider& m_timeLeft;
    Lives::IInfiniteLivesAwardService& m_awards;
};

}
