#pragma once

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Foundation/RewardsBuffer/RewardsApplier.h"
#include "Game/Services/Interface/LiveOps/IDiggingTokenProcessor.h"
#include "Game/Services/Interface/LiveOps/IPuzzleEventFeatureService.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Offers/IPiggyBankService.h"
#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Lives/IInfiniteLives.h"

namespace Game::Services::Economy {

using Rewards::RewardType;
using RewardsBuffer::RewardClaimMode;
using RewardsBuffer::RewardEntry;
using RewardsBuffer::RewardsApplier;

class CoinsRewardsApplier : public RewardsApplier {
public:
    explicit CoinsRewardsApplier(CoinAwardService& awards) : m_awards(awards) {}
    RewardType Type() const override { return RewardType::Coins; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    CoinAwardService& m_awards;
};

class StarsRewardsApplier : public RewardsApplier {
public:
    explicit StarsRewardsApplier(Inventory::InventoryService& inventory) : m_inventory(inventory) {}
    RewardType Type() const override { return RewardType::Stars; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    Inventory::InventoryService& m_inventory;
};

// The following appliers belong to features. They are registered with their feature, because they depend on it.

class InfiniteLivesRewardsApplier : public RewardsApplier {
public:
    InfiniteLivesRewardsApplier(Lives::IInfiniteLivesModule& lives, Lives::IInfiniteLivesTimeLeftProvider& timeLeft,
                                Analytics::IItemsAnalyticsService& analytics)
        : m_lives(lives), m_timeLeft(timeLeft), m_analytics(analytics) {}
    RewardType Type() const override { return RewardType::InfiniteLives; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    Lives::IInfiniteLivesModule& m_lives;
    Lives::IInfiniteLivesTimeLeftProvider& m_timeLeft;
    Analytics::IItemsAnalyticsService& m_analytics;
};

class WinStreakKeysRewardsApplier : public RewardsApplier {
public:
    WinStreakKeysRewardsApplier(LiveOps::IWinStreakService& winStreak, Inventory::InventoryService& inventory)
        : m_winStreak(winStreak), m_inventory(inventory) {}
    RewardType Type() const override { return RewardType::Keys; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    LiveOps::IWinStreakService& m_winStreak;
    Inventory::InventoryService& m_inventory;
};

class PiggyBankCoinsRewardsApplier : public RewardsApplier {
public:
    explicit PiggyBankCoinsRewardsApplier(Offers::IPiggyBankService& piggyBank) : m_piggyBank(piggyBank) {}
    RewardType Type() const override { return RewardType::PiggyBankCoins; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    Offers::IPiggyBankService& m_piggyBank;
};

class PuzzlesRewardsApplier : public RewardsApplier {
public:
    explicit PuzzlesRewardsApplier(LiveOps::IPuzzleEventFeatureService& puzzleEvent) : m_puzzleEvent(puzzleEvent) {}
    RewardType Type() const override { return RewardType::Puzzles; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    LiveOps::IPuzzleEventFeatureService& m_puzzleEvent;
};

class DiggingTokensRewardsApplier : public RewardsApplier {
public:
    explicit DiggingTokensRewardsApplier(LiveOps::IDiggingTokenProcessor& tokens) : m_tokens(tokens) {}
    RewardType Type() const override { return RewardType::DiggingTokens; }
    void Apply(const RewardEntry& reward, RewardClaimMode mode) override;

private:
    LiveOps::IDiggingTokenProcessor& m_tokens;
};

}
