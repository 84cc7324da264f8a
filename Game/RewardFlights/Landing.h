#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Time/UnscaledRateLimiter.h"
#include "Modules/Input/VibrationService.h"

namespace Game::RewardFlights {

// Coins and infinite lives that fly to their counter are in the save at once, but not yet in the balance that the
// counter shows. These functions add them to the balance. They are usually called when the first coin arrives, or when
// the lives have landed.
void CreditCoins(Engine::Container& services);
void CreditInfiniteLives(Engine::Container& services);
void CreditAll(Engine::Container& services);
// Lets the counter show the stars that have arrived. They are already in the inventory.
void ShowStars(Engine::Container& services);

class LimitedVibration : Engine::ServiceUser {
public:
    explicit LimitedVibration(Engine::Container& services) : ServiceUser(services) {}
    void Play(Velmora::Input::VibrationType type) {
        if (m_limiter.TryConsume()) Get<Velmora::Input::IVibrationService>().Play(type);
    }

private:
    Services::Time::UnscaledRateLimiter m_limiter{Get<Engine::Frame>(), 0.04};
};

}
