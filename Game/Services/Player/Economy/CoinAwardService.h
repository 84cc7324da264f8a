#pragma once

#include "Game/Services/Player/Economy/CurrencyService.h"

namespace Game::Services::Economy {

// Gives coins to the player. Coins that first fly to their counter are scheduled: they are in the save at once, and are
// added to the balance when they have landed, when the game is paused, or at the next start.
class CoinAwardService : public Velmora::Lifecycle::IApplicationEventsListener {
public:
    CoinAwardService(Saves::UserDataService& userData, CurrencyService& currencies, Inventory::InventoryService& inventory,
                     Velmora::Lifecycle::ApplicationEventsInvoker& events)
        : m_userData(userData), m_currencies(currencies), m_inventory(inventory), m_events(events) {}

    void Schedule(const CurrencyAddData& award);
    void AwardImmediate(const CurrencyAddData& award);
    void FlushPending();

    const Engine::ReactiveProperty<int32_t>& Balance() { return m_inventory.Observe(Inventory::InventoryElements::Coins); }

    void BeginListening();
    Engine::Task<> OnPause(bool isPaused) override;

private:
    Saves::UserDataService& m_userData;
    CurrencyService& m_currencies;
    Inventory::InventoryService& m_inventory;
    Velmora::Lifecycle::ApplicationEventsInvoker& m_events;
    Engine::Subscription m_listening;
};

}
