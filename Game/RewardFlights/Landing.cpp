#include "Game/RewardFlights/Landing.h"

#include "Game/Services/Player/Economy/CoinAwardService.h"
#include "Game/Services/Player/Lives/IInfiniteLives.h"
#include "Game/TopBar/HoodStarsCounter.h"

namespace Game::RewardFlights {

void CreditCoins(Engine::Container& services) { services.Get<Services::Economy::CoinAwardService>().FlushPending(); }

void CreditInfiniteLives(Engine::Container& services) {
    if (auto* lives = services.Try<Services::Lives::IInfiniteLivesAwardService>()) lives->FlushPending();
}

void ShowStars(Engine::Container& services) { services.Get<TopBar::DisplayedStars>().ShowArrived(); }

void CreditAll(Engine::Container& services) {
    CreditCoins(services);
    CreditInfiniteLives(services);
}

}
