#pragma once

#include "Game/LiveOps/Offers/OfferTimer.h"
#include "Game/Services/Foundation/Saves/Records/Offers.h"

namespace Game::LiveOps::PiggyBank {

inline constexpr std::string_view LogTag = "[piggy_bank]";

struct PiggyBankNotifier : GameplayOfferNotifier {};

// Counts from the beginning of the week's bank.
class PiggyBankTimer : public OfferTimer {
public:
    explicit PiggyBankTimer(Engine::Container& services)
        : OfferTimer(services, services.Get<PiggyBankNotifier>(), "[PiggyBankService] ") {}

    using OfferTimer::StartTimer;
    void StartTimer(Ticks periodDuration) {
        const auto& bank = Data<Saves::PiggyBankData>();
        if (OfferTimer::StartTimer(bank.lastTimeOfferShown, std::chrono::duration<double>(periodDuration).count())) {
            m_logger.Debug("{0}Offer type: {1}, Activations: {2}", "[PiggyBankService] ", bank.offerType,
                           bank.showTimesCount);
        }
    }
};

}
