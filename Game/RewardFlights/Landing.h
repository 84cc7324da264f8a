#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Time/UnscaledRateLimiter.h"
#include "Modules/Input/VibrationService.h"

// What every flight of coins and lives does, whichever screen shows it.
namespace Game::RewardFlights {

// They are the player's when they set out, and their counters count them from the first one that arrives.
void CreditCoins(Engine::Container& services);
void CreditInfiniteLives(Engine::Container& services);
void CreditAll(Engine::Container& services);

// Of many that fly together, not each is felt.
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
