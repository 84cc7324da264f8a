#pragma once

#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"

namespace Game::Services::Offers {

// What an offer and the views that show it tell each other. Each offer has one of its own.
struct GameplayOfferNotifier {
    Engine::Signal<const std::string&> PurchaseRequested;  // with the placement of the view
    Engine::Signal<> PurchaseCompleted;
    // Whether the store can sell.
    Engine::Signal<bool> StoreStatusChanged;
    // As the player reads it, and with the code of the currency.
    Engine::Signal<const std::string&, const std::string&> PriceLoaded;
    Engine::Signal<Engine::Ticks> TimerStart;
    Engine::Signal<Engine::Ticks> TimerTick;
    Engine::Signal<> TimerEnd;
    Engine::Signal<> HideWidget;
};

}
