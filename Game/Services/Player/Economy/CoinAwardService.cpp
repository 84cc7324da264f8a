#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Foundation/Saves/Records/Lives.h"

namespace Game::Services::Economy {

using Inventory::InventoryElements::Coins;

void CoinAwardService::Schedule(const CurrencyAddData& award) {
    m_userData.Data<Saves::PendingCoinAwardsData>().awards.push_back({.amount = award.amount,
                                                                      .source = award.source,
                                                                      .placement = award.placement,
                                                                      .contentId = award.contentId,
                                                                      .forPreviousLevel = award.forPreviousLevel,
                                                                      .trackAnalytics = award.trackAnalytics});
    m_userData.SavePlayerData();
}

void CoinAwardService::AwardImmediate(const CurrencyAddData& award) { m_currencies.Add(Coins, award); }

void CoinAwardService::FlushPending() {
    auto& awards = m_userData.Data<Saves::PendingCoinAwardsData>().awards;
    // Subscribers of the balance may schedule more awards during this loop. Those wait for the next call.
    for (size_t left = awards.size(); left > 0 && !awards.empty(); --left) {
        const Saves::PendingCoinAward award = std::move(awards.front());
        awards.erase(awards.begin());
        m_currencies.Add(Coins, {.amount = award.amount,
                                 .source = award.source.value_or(""),
                                 .placement = award.placement.value_or(""),
                                 .contentId = award.contentId.value_or(""),
                                 .forPreviousLevel = award.forPreviousLevel,
                                 .trackAnalytics = award.trackAnalytics});
    }
}

void CoinAwardService::BeginListening() {
    m_listening = m_events.AddListener(*this, Velmora::Lifecycle::ListenerPriorityLevel::High);
}

Engine::Task<> CoinAwardService::OnPause(bool isPaused) {
    if (isPaused) FlushPending();
    co_return;
}

}
