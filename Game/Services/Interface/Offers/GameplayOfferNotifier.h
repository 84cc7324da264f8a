#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"

namespace Game::Services::Offers {

// Signals between an offer and its views.
struct GameplayOfferNotifier {
    Engine::Signal<const std::string&> PurchaseRequested;  // passes the placement of the view
    Engine::Signal<> PurchaseCompleted;
    // Passes whether the store is ready for purchases.
    Engine::Signal<bool> StoreStatusChanged;
    // Passes the price as shown to the player, and the price with the ISO code of the currency.
    Engine::Signal<const std::string&, const std::string&> PriceLoaded;
    // TimerStart and TimerTick pass the time left.
    Engine::Signal<Engine::Ticks> TimerStart;
    Engine::Signal<Engine::Ticks> TimerTick;
    Engine::Signal<> TimerEnd;
    Engine::Signal<> HideWidget;
};

}
