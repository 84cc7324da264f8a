#include "Game/Services/Player/Economy/RewardsAppliers.h"

#include "Game/Services/Foundation/RewardsBuffer/RewardsBufferService.h"

namespace Game::Services::Economy {

using RewardsBuffer::RewardOrigin;

void CoinsRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode) {
    const auto context = RewardsBuffer::ContextOf(reward.origin);
    m_awards.Schedule(
        {.amount = reward.amount, .source = context.source, .placement = context.placement, .forPreviousLevel = true});
}

void StarsRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode) {
    m_inventory.Add(Inventory::InventoryElements::Stars, reward.amount);
}

void InfiniteLivesRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode) {
    m_lives.AddInfiniteLivesFor(reward.amount);
    const bool isFromStreak = reward.origin == RewardOrigin::InGameStreak;
    m_analytics.TrackItemCollected({.source = isFromStreak ? "ingame_streak" : "level_win",
                                    .itemName = "infinite_lives",
                                    .placement = isFromStreak ? "in_game" : "win",
                                    .itemsLeft = static_cast<int32_t>(m_timeLeft.SecondsUntilEnd()),
                                    .itemsCollected = reward.amount});
}

void WinStreakKeysRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode mode) {
    m_inventory.Add(Inventory::InventoryElements::Keys, reward.amount);
    m_winStreak.ApplyPendingKeysToProgress();
    if (mode == RewardClaimMode::SilentRecovery) m_winStreak.ClearWidgetProgressAnimation();
}

void PiggyBankCoinsRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode mode) {
    if (mode == RewardClaimMode::SilentRecovery) {
        m_piggyBank.ApplyCoinsProgressSilently(reward.amount);
    } else {
        m_piggyBank.ApplyCoinsProgress(reward.amount);
    }
}

void PuzzlesRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode) {
    m_puzzleEvent.ChangeCurrency(reward.amount, 0);
}

void DiggingTokensRewardsApplier::Apply(const RewardEntry& reward, RewardClaimMode) {
    if (reward.origin == RewardOrigin::Events) return m_tokens.AddTokens(reward.amount, "win", "", "level_win");
    // Tokens with any other origin belong to a purchase that the cloud save has restored. If no event is running, they
    // are kept for the next event.
    m_tokens.AddTokensNowOrLater(reward.amount, "token_offer", "", "iap_offer");
}

}
