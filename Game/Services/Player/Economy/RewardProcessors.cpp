#include "Game/Services/Player/Economy/RewardProcessors.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

namespace Game::Services::Economy {

using Inventory::InventoryElements::Coins;

void CoinsRewardProcessor::Process(const GameRewardEntry& reward, const RewardContext& context) {
    const CurrencyAddData award{
        .amount = reward.amount, .source = context.source, .placement = context.placement, .contentId = context.contentId};
    if (context.deferCoins) {
        m_awards.Schedule(award);
    } else {
        m_awards.AwardImmediate(award);
    }
}

RewardBalance CoinsRewardProcessor::GetBalance(RewardType) const { return {.count = m_currencies.GetBalance(Coins)}; }

bool CoinsRewardProcessor::TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) {
    return m_currencies.TrySpend(Coins, {.cost = reward.amount, .reason = context.reason, .placement = context.placement});
}

static const Inventory::InventoryElementId* ElementOf(RewardType type) {
    return Inventory::InventoryService::TryResolve(Engine::NameOf(type));
}

bool InventoryRewardProcessor::CanProcess(RewardType type) const { return ElementOf(type) != nullptr; }

void InventoryRewardProcessor::Process(const GameRewardEntry& reward, const RewardContext& context) {
    m_inventory.Add(*ElementOf(reward.type), reward.amount)
        .TrackEvent({.source = context.source,
                     .placement = context.placement,
                     .contentId = context.contentId,
                     .levelId = context.levelId});
}

RewardBalance InventoryRewardProcessor::GetBalance(RewardType type) const {
    return {.count = m_inventory.Get(*ElementOf(type)).count};
}

bool InventoryRewardProcessor::TrySpend(const GameRewardEntry& reward, const RewardSpendContext& context) {
    return m_inventory.TrySpend(*ElementOf(reward.type), reward.amount)
        .TrackEvent(
            {.source = context.source, .placement = context.placement, .levelId = context.levelId, .reason = context.reason})
        .success;
}

void NoAdsRewardProcessor::Process(const GameRewardEntry& reward, const RewardContext&) {
    bool& adsRemoved = m_userData.Data<Saves::ShopData>().adsRemoved;
    if (adsRemoved || reward.amount != 1) return;
    adsRemoved = true;
    m_userData.SavePlayerData();
    if (m_ads) m_ads->HideBanner();
}

RewardBalance NoAdsRewardProcessor::GetBalance(RewardType) const {
    return {.isActive = m_userData.Data<Saves::ShopData>().adsRemoved};
}

void InfiniteLivesRewardProcessor::Process(const GameRewardEntry& reward, const RewardContext& context) {
    const Lives::InfiniteLivesAward award{.durationSeconds = reward.amount,
                                          .source = context.source,
                                          .placement = context.placement,
                                          .contentId = context.contentId,
                                          .levelId = context.levelId};
    if (context.deferCoins) {
        m_awards.Schedule(award);
    } else {
        m_awards.AwardImmediate(award);
    }
}

RewardBalance InfiniteLivesRewardProcessor::GetBalance(RewardType) const {
    return {.isActive = m_lives.HasInfinityLives(), .timeLeftSeconds = m_timeLeft.SecondsUntilEnd()};
}

}
