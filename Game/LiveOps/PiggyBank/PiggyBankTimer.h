#pragma once

#include "Game/LiveOps/OfferTimer.h"

namespace Game::LiveOps::PiggyBank {

struct PiggyBankNotifier : GameplayOfferNotifier {};

// Counts from the beginning of the week's bank.
class PiggyBankTimer : public OfferTimer {
public:
    explicit PiggyBankTimer(Engine::Container& services)
        : OfferTimer(services, services.Get<PiggyBankNotifier>(), "[PiggyBankService] ") {}

    using OfferTimer::StartTimer;
    void StartTimer(Ticks periodDuration) {
        OfferTimer::StartTimer(Data().piggyBankData.lastTimeOfferShown,
                               std::chrono::duration<double>(periodDuration).count());
    }
};

}
