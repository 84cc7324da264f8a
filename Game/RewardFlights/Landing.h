#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Time/UnscaledRateLimiter.h"
#include "Modules/Input/VibrationService.h"

// Shared by all animations in which coins and lives fly to their counters.
namespace Game::RewardFlights {

// Add scheduled coins or lives to the player's balance, and so to the counter. Usually called when the first of them
// arrives. Until then they are only kept in the save.
void CreditCoins(Engine::Container& services);
void CreditInfiniteLives(Engine::Container& services);
void CreditAll(Engine::Container& services);

// Limits the vibrations when many rewards land at almost the same time.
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
