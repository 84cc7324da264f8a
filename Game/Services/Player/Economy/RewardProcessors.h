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

// For all that the inventory counts under the name of its type. Spades of the digging event are no such thing: the event gives
// them out itself, and a pack that holds them would else bring them twice.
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

// Takes the advertisements away for good.
class NoAdsRewardProcessor : public IRewardProcessor {
public:
    // `ads` is null where there are none.
    NoAdsRewardProcessor(Saves::UserDataService& userData, Ads::IAdsService* ads) : m_userData(userData), m_ads(ads) {}

    std::vector<RewardType> RewardTypes() const override { return {RewardType::NoAds}; }
    void Process(const GameRewardEntry& reward, const RewardContext& context) override;
    RewardBalance GetBalance(RewardType type) const override;
    bool TrySpend(const GameRewardEntry&, const RewardSpendContext&) override { return false; }

private:
    Saves::UserDataService& m_userData;
    Ads::IAdsService* m_ads;
};

// Amounts are seconds.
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
